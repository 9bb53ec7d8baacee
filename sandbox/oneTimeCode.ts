import { randomInt, randomUUID } from 'node:crypto'
import type { HonoRequest } from 'hono'
import { Refusal } from './backEnds.ts'
import type { Store } from './store.ts'

/** The codes on their way, by the number that they were sent to. */
const open = new WeakMap<Store, Map<string, { code: string; session: string }>>()

/** Refuses a call until it comes again with the code that was sent to this number. */
export function demandCode(store: Store, req: HonoRequest, body: { Session?: unknown }, mobile: string) {
  const codes = open.get(store) ?? new Map<string, { code: string; session: string }>()
  open.set(store, codes)
  const sent = codes.get(mobile)
  const code = req.header('X-VYR-OTP-Token')
  const otp = { channel: 'S', recipient: mobile.replace(/(?<=^.{6}).+(?=...$)/, (middle) => '*'.repeat(middle.length)) }
  if (code && sent) {
    if (code !== sent.code || (body.Session && body.Session !== sent.session))
      throw new Refusal(403, 'OTP_INVALID', 'Der Code stimmt nicht.', { otp })
    codes.delete(mobile)
    return
  }
  const next = { code: String(randomInt(100_000, 1_000_000)), session: `otp-session-${randomUUID()}` }
  codes.set(mobile, next)
  store.send('text message', mobile, `Dein Ruvo-Code: ${next.code}`)
  throw new Refusal(403, 'OTP_REQUIRED', 'Bitte gib den Code ein.', {
    otp,
    phone_number: mobile,
    Session: next.session,
  })
}
