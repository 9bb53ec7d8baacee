import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { FormView } from '../../../core/ui/fields/FormView'
import { Field } from '../../../core/ui/fields/field'
import { Form } from '../../../core/ui/fields/form'
import { FormValidators } from '../../../core/ui/fields/formValidators'
import { SubmitButton } from '../../../core/ui/fields/SubmitButton'
import { TextField } from '../../../core/ui/fields/TextField'
import { defineScreen } from '../../../core/ui/screen'
import { VyrScreenModel } from '../../../core/ui/screenModel'
import styles from '../../authorization/FormPage.module.css'
import { authorizationForgotPasswordLinkSend } from '../../authorization/routes'
import { ExtAuthorizationApi } from './extAuthorizationApi'

class ExtForgotPasswordScreenModel extends VyrScreenModel {
  readonly email = new Field('', services.get(FormValidators).email())
  readonly form = new Form(() =>
    this.act(async () => {
      await services.get(ExtAuthorizationApi).requestPasswordReset(this.email.value.trim())
      await services.get(NavigationService).replaceNamed(authorizationForgotPasswordLinkSend)
    }),
  )
}

export const ExtForgotPasswordScreen = defineScreen({
  model: () => new ExtForgotPasswordScreenModel(),
  title: 'ext.authorization.forgot_password.title',
  public: true,
  kind: 'form',
  body: ({ model }) => (
    <FormView form={model.form} className={styles.page}>
      <p>{t('ext.authorization.forgot_password.message')}</p>
      <TextField
        label={t('ext.authorization.forgot_password.email')}
        kind="email"
        autoComplete="username"
        field={model.email}
      />
    </FormView>
  ),
  panel: ({ model }) => (
    <SubmitButton name="send_button" form={model.form}>
      {t('ext.authorization.forgot_password.action')}
    </SubmitButton>
  ),
})
