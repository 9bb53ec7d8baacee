import { services } from '../../services'
import { t } from '../../translations/texts'
import { Field } from '../fields/field'
import { Form } from '../fields/form'
import { FormValidators } from '../fields/formValidators'
import { TextField } from '../fields/TextField'
import { VyrScreenModel } from '../screens/screenModel'
import { type Close, defineSheet } from '../screens/sheet'

class CodeSheetModel extends VyrScreenModel {
  readonly code = new Field('', services.get(FormValidators).required())
  readonly form: Form

  constructor(close: Close<string>) {
    super()
    this.form = new Form(() => close(this.code.value))
  }
}

export const codeEntrySheet = defineSheet({
  model: (_: void, close: Close<string>) => new CodeSheetModel(close),
  title: () => t('core.common.enter_code'),
  form: ({ form }) => form,
  body: ({ model }) => (
    <TextField
      name="code_field"
      aria-label={t('core.common.enter_code')}
      field={model.code}
      autoCapitalize="none"
      autoComplete="off"
      spellCheck={false}
      autoFocus
    />
  ),
})
