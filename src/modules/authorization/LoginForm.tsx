import type { ReactNode } from 'react'
import { Button } from '../../core/ui/Button'
import { FormView } from '../../core/ui/fields/FormView'
import type { Form } from '../../core/ui/fields/form'
import { Logo } from '../../core/ui/pictures/Logo'
import styles from './LoginForm.module.css'

interface Props {
  form: Form
  headline: string
  message: string
  /** Beside the way to register. */
  noAccount?: string
  register: string
  onRegister: () => void
  children: ReactNode
}

/** What both steps of the log-in look like. */
export const LoginForm = ({ form, headline, message, noAccount, register, onRegister, children }: Props) => (
  <FormView form={form} className={styles.form}>
    <Logo />
    <h2>{headline}</h2>
    <p>{message}</p>
    {children}
    <p className={styles.register}>
      {noAccount}{' '}
      <Button name="register_button" look="text" small onClick={onRegister}>
        {register}
      </Button>
    </p>
  </FormView>
)
