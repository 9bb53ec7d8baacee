import type { Examples } from '../../gallery/examples'
import { SecuritySwitch } from './SecuritySwitch'

const setting = (available: boolean, on: boolean) => {
  let held = on
  return {
    name: 'gallery_switch',
    hint: 'customer.profile.security.biometrics_login_disabled',
    read: async () => ({ available, on: held }),
    async write(wanted: boolean) {
      await new Promise((resolve) => setTimeout(resolve, 500))
      held = wanted
    },
  } as const
}
const [on, unavailable] = [setting(true, true), setting(false, false)]

export default {
  'A safeguard in the profile': <SecuritySwitch setting={on}>Biometrischer Login</SecuritySwitch>,
  'A safeguard that can not be switched yet': (
    <SecuritySwitch setting={unavailable}>Biometrischer Login</SecuritySwitch>
  ),
} satisfies Examples
