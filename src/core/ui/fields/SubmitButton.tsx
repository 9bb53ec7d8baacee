import { type ComponentProps, useSyncExternalStore } from 'react'
import { Button } from '../Button'
import type { Form } from './form'

interface Props extends Omit<ComponentProps<typeof Button>, 'form' | 'onClick'> {
  form: Form
}

/** Sends a form, or shows what it lacks. It may stand beside the form, such as in the panel at the foot. */
export function SubmitButton({ form, ...rest }: Props) {
  const valid = useSyncExternalStore(form.subscribe, form.valid)
  const waiting = useSyncExternalStore(form.subscribe, form.waiting)
  return <Button incomplete={!valid} busy={waiting} onClick={form.submit} {...rest} />
}
