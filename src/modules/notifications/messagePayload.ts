import { isPlatformSince } from '../../core/network/endpoints'

type Data = Readonly<Record<string, unknown>>

export interface MessageButton {
  /** A message type, such as "LOTTERIES", and what of that type it is about. */
  action: string
  id: string | null
  title: string
}

/** What a push message says of itself. */
export interface MessagePayload {
  id: string
  imageUrl: string | null
  /** What a tap on the message itself opens. */
  custom: Omit<MessageButton, 'title'> | null
  buttons: readonly MessageButton[]
  /** Older platforms have them here, with markup. */
  title: string
  content: string
}

const text = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? String(value) : null)
const json = (value: unknown) => (typeof value === 'string' && value ? JSON.parse(value) : value)
const isRecord = (value: unknown): value is Data => typeof value === 'object' && value !== null && !Array.isArray(value)

/** From platform 5.14 on, the message's data are the payload; before, they hold it as JSON. null: not one of ours. */
export function readPayload(data: Data): MessagePayload | null {
  if (data.id === undefined || data.id === null) return null
  const payload = isFlat() ? data : json(data.data ?? null)
  if (payload === null) return null
  if (!isRecord(payload)) throw new TypeError('The payload is no object')
  const custom = json(payload.click_action_custom)
  const buttons = json(payload.actions)
  return {
    id: text(payload.id) ?? '',
    imageUrl: text(payload.image_url),
    custom: isRecord(custom) ? { action: text(custom.action) ?? '', id: text(custom.id) } : null,
    buttons: (Array.isArray(buttons) ? buttons : [])
      .filter(isRecord)
      .map(({ action, id, title }) => ({ action: text(action) ?? '', id: text(id), title: text(title) ?? '' })),
    title: text(payload.title) ?? '',
    content: text(payload.content) ?? '',
  }
}

export const isFlat = () => isPlatformSince('5.14')
