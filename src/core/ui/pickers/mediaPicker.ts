import { logger } from '../../device/logger'
import { Phone } from '../../device/phone'
import {
  CameraPermissionError,
  CameraUnavailableError,
  GalleryPermissionError,
  GalleryUnavailableError,
  MediaPickerError,
  type PhotoSource,
  PickPhotoException,
} from '../../device/pickPhoto'
import { PreferencesService } from '../../device/storage'
import { NavigationService } from '../../navigation/navigationService'
import { ImageRejection } from '../../network/downloadLimits'
import { services } from '../../services'
import { cropPhoto } from './sheets'

const log = logger('MediaPickerService')
const key = 'MediaPickerActionKey'
const side = 160

const errors = {
  camera: { refused: CameraPermissionError, missing: CameraUnavailableError, other: MediaPickerError },
  gallery: { refused: GalleryPermissionError, missing: GalleryUnavailableError, other: MediaPickerError },
}

/** A photo of the member's choice, cut to a circle as he likes it. */
export class MediaPickerService {
  static readonly standard = () => new MediaPickerService(services.get(Phone))

  readonly #phone: Pick<Phone, 'photos' | 'openAppSettings'>
  constructor(phone: Pick<Phone, 'photos' | 'openAppSettings'>) {
    this.#phone = phone
  }

  /** `id` says what the photo is for, such as "customer_avatar". null: the member took his choice back. */
  pickImageFromCamera = (id: string) => this.#pick('camera', id)
  pickImageFromGallery = (id: string) => this.#pick('gallery', id)

  /** The photo for `id` that was chosen while the system had ended the app. */
  async restorePendingPick(id: string): Promise<File | null> {
    try {
      const pending = JSON.parse((await services.get(PreferencesService).get(key)) ?? 'null')
      if (pending?.id !== id) return null
      const photo = await this.#phone.photos.lost()
      await this.#remember(null)
      return photo && (await this.#crop(photo))
    } catch (error) {
      log.severe('Restore Pick media action error', error)
      return null
    }
  }

  /** Where the member can allow what he has refused. */
  openAppSettings = () => this.#phone.openAppSettings()

  async #pick(source: PhotoSource, id: string) {
    // The phone may end the app while its camera is open. Nothing waits for it: Safari lets a tap choose a file only as
    // long as nothing was waited for since.
    const remembering = this.#remember({ id, data: null, maxWidth: side, maxHeight: side, cropStyle: 'circle' })
    try {
      const photo = await this.#phone.photos.pick(source)
      return photo && (await this.#crop(photo))
    } catch (error) {
      if (error instanceof ImageRejection) throw error
      const reason = error instanceof PickPhotoException ? error.reason : 'other'
      if (reason === 'other') log.severe(`Pick image from ${source} error`, error)
      throw new errors[source][reason]('No photo', { cause: error, reportable: true })
    } finally {
      await remembering
      await this.#remember(null)
    }
  }

  async #crop(photo: Blob) {
    const { checkUploadImageFile } = await import('../../files/checkImage')
    await checkUploadImageFile(photo)
    // What the browser can't draw, such as some phones' own formats, the member couldn't cut either.
    const drawn = await createImageBitmap(photo, { resizeWidth: 1, resizeHeight: 1 })
    drawn.close()
    return (await services.get(NavigationService).showSheet(cropPhoto, { photo, side })) ?? null
  }

  async #remember(action: object | null) {
    await services
      .get(PreferencesService)
      .set(key, action && JSON.stringify(action))
      .catch((error) => log.severe('Save Pick media action error', error))
  }
}
