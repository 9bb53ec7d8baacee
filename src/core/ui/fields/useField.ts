import { use, useLayoutEffect } from 'react'
import { useChanges } from '../useChanges'
import { type AnyField, FormContext } from './form'

/** Shows a field as it is, and makes it part of the form around it. */
export function useField(field: AnyField) {
  const form = use(FormContext)
  useChanges(field)
  // What one field says can depend on another, such as a repeated password.
  useChanges(form)
  useLayoutEffect(() => form?.add(field), [form, field])
}
