import { type KeyboardEvent, type ReactNode, useEffect, useLayoutEffect, useRef } from 'react'
import { useChanges } from '../useChanges'
import styles from './FormView.module.css'
import { type Form, FormContext } from './form'

interface Props {
  form: Form
  className?: string
  /** false: the member opens them himself. */
  opensChoices?: boolean
  children: ReactNode
}

/** What is searched for is no part of what is sent. */
const typed = 'input:not([type=search],[type=checkbox],[type=radio],[type=range],[readonly]):enabled, textarea:enabled'
/** What a sheet of its own asks for. */
const chosen = '[aria-haspopup=dialog]'

/** Its fields in a column. Enter leads from one text to the next, then to the choices behind them; without any, it sends. */
export function FormView({ form, className = styles.form, opensChoices = true, children }: Props) {
  const element = useRef<HTMLFormElement>(null)
  const after = (input: HTMLElement) => {
    const fields = [...element.current!.querySelectorAll<HTMLElement>(`${typed}, ${chosen}`)]
    const following = fields.slice(fields.indexOf(input) + 1)
    const text = following.find((field) => field.matches(typed))
    // Nobody can be led to a choice that is fixed, but it is a part of the form.
    const next = text ?? following.find((field) => field.matches(':enabled'))
    const opens = opensChoices && !text && next?.textContent === ''
    const sends = !following.length
    return { next, opens, sends, key: sends ? 'send' : text || opens ? 'next' : 'done' }
  }
  useChanges(form)

  // The phone's keyboard names its key after what comes next.
  useLayoutEffect(() => {
    for (const input of element.current!.querySelectorAll<HTMLInputElement>(typed))
      if (input.type !== 'textarea') input.enterKeyHint = after(input).key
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
    const input = event.target
    if (event.key !== 'Enter' || event.nativeEvent.isComposing) return
    if (!(input instanceof HTMLInputElement) || !input.matches(typed)) return
    event.preventDefault()
    const { next, opens, sends } = after(input)
    if (sends) form.submit()
    else if (next) next.focus()
    else input.blur()
    if (opens) next?.click()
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
