import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { FormView } from '../../../core/ui/fields/FormView'
import { Field } from '../../../core/ui/fields/field'
import { FieldValidator } from '../../../core/ui/fields/fieldValidator'
import { Form } from '../../../core/ui/fields/form'
import { PasswordField } from '../../../core/ui/fields/PasswordField'
import { SubmitButton } from '../../../core/ui/fields/SubmitButton'
import { TextField } from '../../../core/ui/fields/TextField'
import { Logo } from '../../../core/ui/Logo'
import { defineScreen } from '../../../core/ui/screen'
import { VyrScreenModel } from '../../../core/ui/screenModel'
import { AuthorizationService } from '../../authorization/authorizationService'
import styles from './ExtAuthorizationScreen.module.css'

class ExtAuthorizationScreenModel extends VyrScreenModel {
  readonly email = new Field('', new FieldValidator())
  readonly password = new Field('', new FieldValidator())
  readonly form = new Form(() =>
    this.act(() => services.get(AuthorizationService).login(this.email.value.trim(), this.password.value)),
  )
}

const LoginForm = ({ model }: { model: ExtAuthorizationScreenModel }) => (
  <FormView form={model.form} className={styles.form}>
    <Logo />
    <h2>{t('ext.authorization.login.welcome')}</h2>
    <p>{t('ext.authorization.login.message')}</p>
    <TextField label={t('ext.authorization.login.email')} kind="email" autoComplete="username" field={model.email} />
    <PasswordField
      label={t('ext.authorization.password.password')}
      autoComplete="current-password"
      field={model.password}
    />
    <SubmitButton form={model.form} disabled={model.actionInProgress}>
      {t('ext.authorization.password.action')}
    </SubmitButton>
  </FormView>
)

export const ExtAuthorizationScreen = defineScreen({
  model: () => new ExtAuthorizationScreenModel(),
  title: 'ext.authorization.login.title',
  public: true,
  kind: 'form',
  body: LoginForm,
})
