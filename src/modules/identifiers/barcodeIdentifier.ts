import type { AppLogger } from '../../core/device/logger'
import { AppException } from '../../core/errors'

const masked = (number: string) => '•'.repeat(Math.max(0, number.length - 4)) + number.slice(-4)

/** What the tills read for a card number: a rule such as "^(\d+)$=>92$1" rewrites its first match. */
export function barcodeIdentifierOf(number: string | null, rule: string | null, log: AppLogger) {
  if (!number) {
    log.warning('Identifier is empty, cannot generate barcode identifier')
    return null
  }
  if (!rule) {
    log.warning('Format is empty, returning original identifier as barcode identifier')
    return number
  }
  const [pattern, replacement, ...more] = rule.split('=>')
  if (replacement === undefined || more.length) {
    log.warning(
      'Invalid format pattern, expected "pattern=>replacement". Returning original identifier as barcode identifier',
    )
    return number
  }
  const match = new RegExp(pattern!).exec(number)
  if (match && match.length < 2) throw new AppException(`The pattern ${pattern} has no group`)
  const result = match
    ? number.slice(0, match.index) +
      replacement.replaceAll('$1', () => match[1] ?? '') +
      number.slice(match.index + match[0].length)
    : number
  log.info(
    `Generated barcode identifier: ${masked(result)} using format pattern: ${pattern} and replacement: ${replacement}`,
  )
  return result
}
