import { services } from '../services'
import { logger } from './logger'
import { ignoreMissing, Phone } from './phone'

const log = logger('ReceivedCode')
const channel = 'com.quorvan.received_code.plugin'

/**
 * Gives the code of each text message that the member lets the app read. Only Android asks him: other phones offer the
 * code by themselves. Answers how to stop.
 */
export function watchReceivedCodes(length: number, take: (code: string) => void) {
  const phone = services.find(Phone)
  if (!phone) return undefined
  let stopped = false
  const watch = async () => {
    while (!stopped) {
      const message = await phone.invoke<string>(channel, 'waitForMessage')
      if (!message) return
      const code = new RegExp(`(?<!\\d)\\d{${length}}(?!\\d)`).exec(message)?.[0]
      if (code && !stopped) take(code)
    }
  }
  const failed = (error: unknown) => log.warning(`No code from messages: ${error}`)
  watch().catch(ignoreMissing).catch(failed)
  return () => {
    stopped = true
    phone.invoke(channel, 'stop').catch(ignoreMissing).catch(failed)
  }
}
