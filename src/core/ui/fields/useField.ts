import { use, useLayoutEffect, useSyncExternalStore } from 'react'
import { type AnyField, FormContext } from './form'

const none = () => () => {}
const never = () => 0

/** Shows a field as it is, and makes it part of the form around it. */
export function useField(field: AnyField) {
  const form = use(FormContext)
  useSyncExternalStore(field.subscribe, field.version)
  // What one field says can depend on another, such as a repeated password.
  useSyncExternalStore(form?.subscribe ?? none, form?.version ?? never)
  useLayoutEffect(() => form?.add(field), [form, field])
}
