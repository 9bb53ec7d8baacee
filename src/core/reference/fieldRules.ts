import { firstValueFrom } from 'rxjs'
import { logger } from '../device/logger'
import { services } from '../services'
import type { FieldRules } from '../ui/fields/formValidators'
import { ParametersRepository } from './parametersRepository'
import { PasswordPolicyRepository } from './passwordPolicies'

const log = logger('FormValidators')

/** What the programme asks of fields. Where that can't be had, the back end still checks what it receives. */
export const fieldRules: FieldRules = {
  async parameter(code) {
    try {
      return (await firstValueFrom(services.get(ParametersRepository).parameter.watch(code)))?.value ?? null
    } catch (error) {
      log.warning(`No ${code} to check by: ${error}`)
      return null
    }
  },
  async passwordPolicies() {
    try {
      return await firstValueFrom(services.get(PasswordPolicyRepository).policies.watch())
    } catch (error) {
      log.warning(`No policies to check passwords by: ${error}`)
      return []
    }
  },
}
