import { type ComponentProps, useSyncExternalStore } from 'react'
import { Button } from '../Button'
import type { Form } from './form'

interface Props extends Omit<ComponentProps<typeof Button>, 'form' | 'onClick'> {
  form: Form
}

/** Sends a form, and waits until all of it is right. It may stand beside the form, such as in the panel at the foot. */
export function SubmitButton({ form, disabled, ...rest }: Props) {
  const valid = useSyncExternalStore(form.subscribe, form.valid)
  const waiting = useSyncExternalStore(form.subscribe, form.waiting)
  return <Button disabled={disabled || !valid} busy={waiting} onClick={form.submit} {...rest} />
}
