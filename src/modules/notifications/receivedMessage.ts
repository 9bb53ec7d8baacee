import { logger } from '../../core/device/logger'
import type { LocalNotification, RemoteMessage } from '../../core/device/push'
import { fetchOutside } from '../../core/files/fetchOutside'
import { guardImage } from '../../core/files/guardImage'
import { thumbnail } from '../../core/files/imagePolicies'
import { DeepLinkReceiver } from '../../core/navigation/deepLinkReceiver'
import { imageDownload } from '../../core/network/downloadLimits'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { htmlToPlainText } from './htmlToPlainText'
import { isFlat, readPayload } from './messagePayload'
import { targetOf } from './messageTargets'

const log = logger('NotificationsService')

/** What the phone shows of a message that comes while the app is open. */
export async function readMessage({ title, body, data }: RemoteMessage): Promise<LocalNotification | null> {
  const payload = readPayload(data)
  if (!payload) return null
  const number = Number(/^[+-]?\d+$/.test(payload.id) ? payload.id : 0)
  // A flat message brings its own texts; those of a payload have markup.
  const texts = isFlat()
    ? { title: title ?? '', body: body ?? '' }
    : { title: htmlToPlainText(payload.title), body: htmlToPlainText(payload.content) }
  return {
    // Phones number what they show with 32 bits.
    id: number === (number | 0) ? number : 0,
    ...texts,
    picture: await picture(payload.imageUrl),
    buttons: payload.buttons.map(({ action, title }) => ({ id: action, title })),
    payload: JSON.stringify(data),
  }
}

/** Opens what a tapped message is about. `action` is the button that was tapped on it. */
export async function openMessage(data: RemoteMessage['data'], action: string | null) {
  const payload = readPayload(data)
  if (!payload) return
  if (!services.get(VyrAuthorizationService).isAuthorized)
    return log.warning(
      `Received notification action for message ${payload.id} but user authentication session is not valid`,
    )
  await services.get(DeepLinkReceiver).openTarget(targetOf(payload, action), { onTop: true })
  log.fine(`Handled notification for message ${payload.id}`)
}

/** A message shows without its picture when that can't be had. */
async function picture(address: string | null) {
  if (!address) return undefined
  try {
    return await guardImage((await fetchOutside(address, imageDownload)).file, thumbnail, address)
  } catch (error) {
    log.info(`A message comes without its picture: ${error}`)
    return undefined
  }
}
