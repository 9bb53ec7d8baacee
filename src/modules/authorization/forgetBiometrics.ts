import { logger } from '../../core/device/logger'
import { KeychainService } from '../../core/device/storage'
import { services } from '../../core/services'

/** Say that a log-in is kept behind the member's face or finger, and that he wants to use it. */
export const biometricsFlags = ['VyrCredentialsSaved', 'VyrCredentialsUseBiometrics'] as const

/**
 * What is kept there opens no account any more. Never fails; false: its code can't be had now, and it is still to be
 * deleted, but offered no more. The code comes only where something is kept.
 */
export async function forgetBiometrics() {
  const keychain = services.get(KeychainService)
  const flags = await Promise.all(biometricsFlags.map((flag) => keychain.get(flag))).catch(() => undefined)
  // Nobody knows: then it is cleared.
  if (flags?.every((flag) => flag === null)) return true
  try {
    const { BiometricsService } = await import('./biometrics')
    await services.get(BiometricsService).clear()
    return true
  } catch (error) {
    logger('BiometricsService').severe('Not deleted yet', error)
    await keychain.set('VyrCredentialsUseBiometrics', null).catch(() => undefined)
    return false
  }
}
