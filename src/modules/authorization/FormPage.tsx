import type { ReactNode } from 'react'
import { FormView } from '../../core/ui/fields/FormView'
import type { Form } from '../../core/ui/fields/form'
import { Logo } from '../../core/ui/pictures/Logo'
import styles from './FormPage.module.css'

/** A page that asks for one thing on the way into the app. */
export const FormPage = ({ form, headline, children }: { form: Form; headline: string; children: ReactNode }) => (
  <FormView form={form} className={styles.page}>
    <Logo />
    <h2>{headline}</h2>
    {children}
  </FormView>
)
