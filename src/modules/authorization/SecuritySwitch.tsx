import { type ReactNode, useEffect, useState } from 'react'
import { showErrorDialog } from '../../core/dialogs/dialogs'
import { services } from '../../core/services'
import { type TextKey, t } from '../../core/translations/texts'
import { Field } from '../../core/ui/fields/field'
import { SwitchRow } from '../../core/ui/fields/SwitchRow'
import { BiometricsService } from './biometrics'
import { LocalAuthorizationService } from './localAuthorization'
import styles from './SecuritySwitch.module.css'

interface Setting {
  name: string
  read: () => Promise<{ available: boolean; on: boolean }>
  /** The phone may ask the member first, and he may say no. */
  write: (on: boolean) => Promise<unknown>
  /** Why it can't be switched. */
  hint: TextKey
}

/** A safeguard in the member's profile. Whatever he has asked for, it shows what holds. */
export function SecuritySwitch({ setting, children }: { setting: Setting; children: ReactNode }) {
  const [field] = useState(() => new Field(false))
  const [state, setState] = useState<'busy' | 'ready' | 'unavailable'>('busy')
  useEffect(() => {
    let held = false
    const show = async () => {
      const { available, on } = await setting.read()
      held = on
      field.value = on
      setState(available ? 'ready' : 'unavailable')
    }
    const fail = () => setState('unavailable')
    show().catch(fail)
    const changes = field.changes.subscribe((wanted) => {
      if (wanted === held) return
      setState('busy')
      setting.write(wanted).catch(showErrorDialog).then(show).catch(fail)
    })
    return () => changes.unsubscribe()
  }, [field, setting])
  return (
    <div className={styles.setting}>
      <SwitchRow
        name={setting.name}
        data-key={`customer_profile_${setting.name}`}
        field={field}
        busy={state === 'busy'}
        disabled={state === 'unavailable'}
      >
        {children}
      </SwitchRow>
      {state === 'unavailable' && <p className={styles.hint}>{t(setting.hint)}</p>}
    </div>
  )
}

const biometricLogin: Setting = {
  name: 'biometrics_switch',
  async read() {
    const { available, credentialsSaved, enabled } = await services.get(BiometricsService).status()
    return { available: available && credentialsSaved, on: enabled }
  },
  write: (on) => services.get(BiometricsService).setUseBiometrics(on),
  hint: 'customer.profile.security.biometrics_login_disabled',
}

const deviceSecurity: Setting = {
  name: 'local_authorization_switch',
  async read() {
    const service = services.get(LocalAuthorizationService)
    return { available: await service.isAvailable(), on: await service.isEnabled() }
  },
  write: (on) => services.get(LocalAuthorizationService).setEnabled(on),
  hint: 'customer.profile.security.local_authorization_not_available',
}

/** Whether the member's face or finger opens his account. */
export const BiometricLoginRow = ({ label }: { label: TextKey }) => (
  <SecuritySwitch setting={biometricLogin}>{t(label, { method: t('core.biometrics.general') })}</SecuritySwitch>
)

/** Whether the phone asks who is holding it before something costs money or can't be undone. */
export const LocalAuthorizationSwitchRow = () => (
  <SecuritySwitch setting={deviceSecurity}>{t('customer.profile.security.local_authorization')}</SecuritySwitch>
)
