import { AppException } from '../errors'

export type PhotoSource = 'camera' | 'gallery'

/** Why there is no photo, other than that the member chose none. */
export class PickPhotoException extends AppException {
  readonly reason: 'refused' | 'missing' | 'other'
  constructor(reason: PickPhotoException['reason'], cause?: unknown) {
    super(`Pick photo: ${reason}`, { cause })
    this.reason = reason
  }
}

/** The member's photos, on the phone's own screens. */
export interface Photos {
  /** null: the member chose none. */
  pick(source: PhotoSource): Promise<Blob | null>
  /** What he chose while the system had ended the app; null when there is nothing. */
  lost(): Promise<Blob | null>
}

/** Each has a text that tells the member what to do. */
export class MediaPickerError extends AppException {}
export class CameraPermissionError extends MediaPickerError {}
export class GalleryPermissionError extends MediaPickerError {}
export class CameraUnavailableError extends MediaPickerError {}
export class GalleryUnavailableError extends MediaPickerError {}
