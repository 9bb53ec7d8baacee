import { type ReactNode, useId } from 'react'
import type { Field } from './field'
import { Message } from './Message'

interface Props {
  field: Pick<Field, 'message'>
  /** For those who can't see what the choices belong to. */
  label: string
  /** More than one may be chosen: then each choice says that it is wrong. */
  several?: boolean
  className?: string
  'data-key'?: string
  children: ReactNode
}

/** What can be chosen, read out together with what is wrong. */
export function ChoiceGroup({ field: { message }, label, several = false, children, ...rest }: Props) {
  const id = useId()
  const told = {
    'aria-label': label,
    ...(several ? { role: 'group' } : { role: 'radiogroup', 'aria-invalid': message !== null }),
  }
  return (
    <div>
      <div aria-describedby={id} {...told} {...rest}>
        {children}
      </div>
      <Message id={id}>{message}</Message>
    </div>
  )
}
