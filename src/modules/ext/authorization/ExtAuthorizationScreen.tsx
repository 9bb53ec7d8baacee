import { type FormEvent, useState } from 'react'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { Logo } from '../../../core/ui/Logo'
import { defineScreen } from '../../../core/ui/screen'
import { VyrScreenModel } from '../../../core/ui/screenModel'
import { TextField } from '../../../core/ui/TextField'
import { AuthorizationService } from '../../authorization/authorizationService'
import styles from './ExtAuthorizationScreen.module.css'

class ExtAuthorizationScreenModel extends VyrScreenModel {
  login(username: string, password: string) {
    return this.act(() => services.get(AuthorizationService).login(username, password))
  }
}

function LoginForm({ model }: { model: ExtAuthorizationScreenModel }) {
  const [email, setEmail] = useState('')
  const [password, setPassword] = useState('')
  const submit = (event: FormEvent) => {
    event.preventDefault()
    model.login(email.trim(), password)
  }
  return (
    <form className={styles.form} onSubmit={submit}>
      <Logo />
      <h2>{t('ext.authorization.login.welcome')}</h2>
      <p>{t('ext.authorization.login.message')}</p>
      <TextField
        label={t('ext.authorization.login.email')}
        type="email"
        autoComplete="username"
        value={email}
        onChange={setEmail}
      />
      <TextField
        label={t('ext.authorization.password.password')}
        type="password"
        autoComplete="current-password"
        value={password}
        onChange={setPassword}
      />
      <Button type="submit" disabled={!email || !password || model.actionInProgress}>
        {t('ext.authorization.password.action')}
      </Button>
    </form>
  )
}

export const ExtAuthorizationScreen = defineScreen({
  model: () => new ExtAuthorizationScreenModel(),
  title: 'ext.authorization.login.title',
  public: true,
  kind: 'form',
  body: LoginForm,
})
