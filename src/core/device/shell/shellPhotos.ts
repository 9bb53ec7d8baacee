import { App, type RestoredListenerEvent } from '@capacitor/app'
import { Camera, CameraDirection, CameraErrorCode, type MediaResult, MediaTypeSelection } from '@capacitor/camera'
import { firstValueFrom, map, race, timer } from 'rxjs'
import { type Photos, PickPhotoException } from '../pickPhoto'
import { events } from './shellEvents'

/** As much as a screen can show: today's cameras give ten times that, too much for an old phone's web view. */
const size = { targetWidth: 2048, targetHeight: 2048, correctOrientation: true, quality: 90 }

const givenUp: readonly unknown[] = [CameraErrorCode.TakePhotoCancelled, CameraErrorCode.ChooseMediaCancelled]
const reasons: { [code: string]: PickPhotoException['reason'] } = {
  [CameraErrorCode.CameraPermissionDenied]: 'refused',
  [CameraErrorCode.GalleryPermissionDenied]: 'refused',
  [CameraErrorCode.NoCameraAvailable]: 'missing',
}

export const shellPhotos: Photos = {
  async pick(source) {
    try {
      if (source === 'camera')
        return await read(await Camera.takePhoto({ ...size, cameraDirection: CameraDirection.Front }))
      const { results } = await Camera.chooseFromGallery({ ...size, mediaType: MediaTypeSelection.Photo, limit: 1 })
      return await read(results[0])
    } catch (error) {
      const { code = '' } = error as { code?: string }
      if (givenUp.includes(code)) return null
      throw new PickPhotoException(reasons[code] ?? 'other', error)
    }
  },
  lost: () =>
    firstValueFrom(
      race(
        restored,
        // The system gives it right away, or has none.
        timer(500).pipe(map(() => null)),
      ),
    ).then((event) => (event?.success ? read(event.data?.results?.[0] ?? event.data) : null)),
}

const restored = events<RestoredListenerEvent>((take) =>
  App.addListener('appRestoredResult', (event) => event.pluginId === 'Camera' && take(event)),
)

async function read(photo: MediaResult | undefined) {
  return photo?.webPath ? (await fetch(photo.webPath)).blob() : null
}
