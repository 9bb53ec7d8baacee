import { type TextKey, t } from '../../core/translations/texts'
import { Form } from '../../core/ui/fields/form'
import { SubmitButton } from '../../core/ui/fields/SubmitButton'
import { FormPage } from '../authorization/FormPage'
import { asks } from './asks'
import type { OpenPage } from './registrationPage'

interface FieldsPage {
  title: TextKey
  /** Says what it is good for. */
  message?: TextKey
  /** Says instead that nothing here must be filled in, where the programme leaves it open. */
  optional?: { title: TextKey; message: TextKey }
  /** What it asks for, in this order, each with its label. */
  fields: Partial<Record<keyof typeof asks, TextKey>>
  /** How to fill them in, or why. */
  hints?: FieldsPage['fields']
  button: { name: string; label: TextKey }
  /** Once this one is chosen, there is nothing more to do here. */
  last?: 'birthDate' | 'city'
  /** How many characters a first or a last name may have. */
  longestName?: number
}

/** A page of a registration that only asks. */
export const fieldsPage =
  ({ optional, fields, hints = {}, button, last, longestName, ...words }: FieldsPage): OpenPage =>
  ({ formData, next }) => {
    const form = new Form(next)
    const names = Object.keys(fields) as (keyof typeof asks)[]
    const isRequired = (name: keyof typeof asks) => formData.validators[name]?.optional === false
    const asksForMore = names.some(isRequired)
    const { title, message } = (!asksForMore && optional) || words
    const views = names.map((name) => {
      const label = t(fields[name]!, { method: t('core.biometrics.general') })
      const onChosen = () => {
        // The sheet is still on its way out.
        if (name === last) setTimeout(form.submit, 500)
      }
      const marked = isRequired(name) ? t('core.common.required_field', { field: label }) : label
      return asks[name](formData, marked, onChosen, { longestName, hint: hints[name] && t(hints[name]) })
    })
    return {
      body: (
        <FormPage form={form} headline={t(title)}>
          {message && <p>{t(message)}</p>}
          {views}
          {asksForMore && <p>{t('core.common.required_info')}</p>}
        </FormPage>
      ),
      panel: (
        <SubmitButton name={button.name} view="next_button" form={form}>
          {t(button.label)}
        </SubmitButton>
      ),
    }
  }
