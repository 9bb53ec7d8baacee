import { App, type RestoredListenerEvent } from '@capacitor/app'
import {
  Camera,
  CameraDirection,
  CameraErrorCode,
  CameraResultType,
  CameraSource,
  MediaTypeSelection,
  type Photo,
} from '@capacitor/camera'
import { Filesystem } from '@capacitor/filesystem'
import { firstValueFrom, map, race, timer } from 'rxjs'
import { type PhotoSource, type Photos, PickPhotoException } from '../pickPhoto'
import { isAndroid } from './isAndroid'
import { events } from './shellEvents'

/** As much as a screen can show: today's cameras give ten times that, too much for an old phone's web view. */
const side = 2048
const drawn = { correctOrientation: true, quality: 90 }
const size = { ...drawn, targetWidth: side, targetHeight: side }

/** By their codes, or by their texts where the plugin gives them none. */
const givenUp: readonly unknown[] = [
  CameraErrorCode.TakePhotoCancelled,
  CameraErrorCode.ChooseMediaCancelled,
  'User cancelled photos app',
]
const reasons: { [error: string]: PickPhotoException['reason'] } = {
  [CameraErrorCode.CameraPermissionDenied]: 'refused',
  [CameraErrorCode.GalleryPermissionDenied]: 'refused',
  [CameraErrorCode.NoCameraAvailable]: 'missing',
  'User denied access to camera': 'refused',
  "Device doesn't have a camera available": 'missing',
  'Unable to resolve camera activity': 'missing',
}

export const shellPhotos: Photos = {
  async pick(source) {
    try {
      return await pick(source)
    } catch (error) {
      const { code, message = '' } = error as { code?: string; message?: string }
      const kind = code ?? message
      if (givenUp.includes(kind)) return null
      throw new PickPhotoException(reasons[kind] ?? 'other', error)
    }
  },
  lost: () =>
    firstValueFrom(
      race(
        restored,
        // The system gives it right away, or has none.
        timer(500).pipe(map(() => null)),
      ),
    ).then((event) => (event?.success ? take(event.data) : null)),
}

async function pick(source: PhotoSource) {
  if (source === 'gallery') {
    const { results } = await Camera.chooseFromGallery({ ...size, mediaType: MediaTypeSelection.Photo, limit: 1 })
    return read(results[0])
  }
  if (!isAndroid()) return read(await Camera.takePhoto({ ...size, cameraDirection: CameraDirection.Front }))
  // Of the plugin's ways to a photo, the only one whose answer outlives the app, which old phones end behind the camera.
  const options = { source: CameraSource.Camera, resultType: CameraResultType.Uri, width: side, height: side }
  return take(await Camera.getPhoto({ ...drawn, ...options }))
}

const restored = events<RestoredListenerEvent>((take) =>
  App.addListener('appRestoredResult', (event) => event.pluginId === 'Camera' && take(event)),
)

/** The camera has put it among the app's own files, where nobody else would remove it. */
async function take(photo: Photo) {
  try {
    return await read(photo)
  } finally {
    if (photo.path) Filesystem.deleteFile({ path: photo.path }).catch(() => undefined)
  }
}

async function read(photo: { webPath?: string } | undefined) {
  return photo?.webPath ? (await fetch(photo.webPath)).blob() : null
}
