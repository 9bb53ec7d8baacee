import { showSuccessSheet } from '../../core/dialogs/dialogs'
import { NavigationService } from '../../core/navigation/navigationService'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Field, SecretField } from '../../core/ui/fields/field'
import { Form } from '../../core/ui/fields/form'
import { FormValidators } from '../../core/ui/fields/formValidators'
import { PasswordField } from '../../core/ui/fields/PasswordField'
import { TextField } from '../../core/ui/fields/TextField'
import { IconButton } from '../../core/ui/IconButton'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import { type Close, defineSheet } from '../../core/ui/screens/sheet'
import { IdentifiersApi } from './identifiersApi'
import { identifierScanner } from './routes'

class IdentifierAddSheetModel extends VyrScreenModel {
  readonly number = new Field('', services.get(FormValidators).required())
  readonly securityCode = new SecretField('', services.get(FormValidators).required())
  asksSecurityCode = false
  readonly form = new Form(() => this.#add())
  readonly #close: Close<void>

  constructor(close: Close<void>) {
    super()
    this.#close = close
  }

  override async load() {
    this.asksSecurityCode = await services.get(ParametersService).known('IDENTIFIER_CHECK_CVV2')
  }

  async scan() {
    const text = await services.get(NavigationService).pushForResult(identifierScanner)
    if (text !== undefined) this.number.value = text
  }

  async #add() {
    const code = this.asksSecurityCode ? this.securityCode.value : undefined
    if (!(await this.act(() => services.get(IdentifiersApi).addCard(this.number.value, code)))) return
    this.#close()
    showSuccessSheet(t('identifiers.add.success'))
  }
}

export const IdentifierAddSheet = defineSheet({
  model: (_: void, close: Close<void>) => new IdentifierAddSheetModel(close),
  title: () => t('identifiers.add.title'),
  texts: 'identifiers.add',
  form: (model) => model.form,
  doneName: 'add_button',
  body: ({ model }) => (
    <>
      <TextField
        name="identifier_field"
        kind="digits"
        label={t('identifiers.add.number')}
        field={model.number}
        enterKeyHint={model.asksSecurityCode ? 'next' : 'done'}
        suffix={
          <IconButton
            icon="core/scanner_icon"
            label={t('identifiers.scanner.title')}
            name="scan_button"
            onClick={() => model.scan()}
          />
        }
      />
      {model.asksSecurityCode && (
        <PasswordField
          name="security_code_field"
          label={t('identifiers.add.security_code')}
          field={model.securityCode}
          inputMode="numeric"
          autoComplete="off"
        />
      )}
    </>
  ),
})
