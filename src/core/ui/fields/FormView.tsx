import { type KeyboardEvent, type ReactNode, useEffect, useLayoutEffect, useRef } from 'react'
import { useChanges } from '../useChanges'
import styles from './FormView.module.css'
import { type Form, FormContext } from './form'

interface Props {
  form: Form
  className?: string
  children: ReactNode
}

/** What is searched for is no part of what is sent. */
const typed = 'input:not([type=search],[type=checkbox],[type=radio],[type=range],[readonly]):enabled, textarea:enabled'

/** Its fields in a column. Enter leads from one to the next, and from the last one on. */
export function FormView({ form, className = styles.form, children }: Props) {
  const element = useRef<HTMLFormElement>(null)
  const inputs = () => [...element.current!.querySelectorAll<HTMLInputElement>(typed)]
  useChanges(form)

  // The phone's keyboard names its key after what comes next.
  useLayoutEffect(() => {
    for (const [at, input] of inputs().entries())
      if (input.type !== 'textarea') input.enterKeyHint = at < inputs().length - 1 ? 'next' : 'send'
  })

  const refusals = form.refusals()
  useEffect(() => {
    if (!refusals) return
    const wrong = element.current!.querySelector<HTMLElement>('[aria-invalid="true"]')
    // Of several choices the first one takes the focus.
    const control = wrong?.matches('[role$=group]') ? wrong.querySelector('button') : wrong
    control?.focus()
  }, [refusals])

  const onKeyDown = (event: KeyboardEvent) => {
    const at = inputs().indexOf(event.target as HTMLInputElement)
    if (event.key !== 'Enter' || event.nativeEvent.isComposing || at < 0 || event.target instanceof HTMLTextAreaElement)
      return
    event.preventDefault()
    const next = inputs()[at + 1]
    if (next) next.focus()
    else form.submit()
  }

  return (
    <form
      ref={element}
      noValidate
      className={className}
      onKeyDown={onKeyDown}
      onSubmit={(event) => {
        event.preventDefault()
        form.submit()
      }}
    >
      <FormContext value={form}>{children}</FormContext>
    </form>
  )
}
