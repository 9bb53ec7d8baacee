import {
  BarcodeScannerException,
  CameraPermissionDeniedException,
  ScannerUnsupportedException,
} from '../../barcode/scannerErrors'
import { DatabaseException, isDiskFull } from '../../database/errors'
import { AppUpdateException } from '../../device/appStore'
import {
  CameraPermissionError,
  CameraUnavailableError,
  GalleryPermissionError,
  GalleryUnavailableError,
  MediaPickerError,
} from '../../device/pickPhoto'
import { ShareException } from '../../device/share'
import { KeychainException } from '../../device/storage'
import {
  ApiException,
  BadCertificateException,
  BadResponseException,
  NetworkTimeoutException,
  NoConnectionException,
  NoDataError,
  ServiceUnavailableException,
  ToldException,
  UnauthorizedException,
} from '../../errors'
import { ImageRejection } from '../../network/downloadLimits'
import { lookup, type TextKey, t } from '../../translations/texts'
import { PdfException } from '../pdf/pdfException'

// The first kind that fits counts, so the narrower ones come first.
const texts: readonly [new (...args: never[]) => Error, TextKey][] = [
  [CameraPermissionError, 'core.errors.media_picker.camera_permission_missing'],
  [GalleryPermissionError, 'core.errors.media_picker.gallery_permission_missing'],
  [CameraUnavailableError, 'core.errors.media_picker.camera_not_supported'],
  [GalleryUnavailableError, 'core.errors.media_picker.gallery_not_supported'],
  [MediaPickerError, 'core.errors.media_picker.general'],
  [ImageRejection, 'core.errors.media_picker.unusable'],
  [NoConnectionException, 'core.errors.network.connection'],
  [NetworkTimeoutException, 'core.errors.network.timeout'],
  [BadCertificateException, 'core.errors.network.certificate_issue'],
  [UnauthorizedException, 'core.errors.network.unauthorized'],
  [ServiceUnavailableException, 'core.errors.network.service_unavailable'],
  [BadResponseException, 'core.errors.network.bad_response'],
  [CameraPermissionDeniedException, 'core.errors.scanner.permission_missing'],
  [ScannerUnsupportedException, 'core.errors.scanner.not_supported'],
  [BarcodeScannerException, 'core.errors.scanner.general'],
  [PdfException, 'core.errors.pdf.general'],
  [ShareException, 'core.errors.share.general'],
  [AppUpdateException, 'core.errors.update.general'],
  [DatabaseException, 'core.errors.database.general'],
  [KeychainException, 'core.errors.encryption.general'],
  [NoDataError, 'core.common.empty'],
]

// Where a back end's codes have texts of their own.
const families = ['ext.cognito.errors', 'ext.zurize.errors', 'core.errors.api', 'cms.errors.api']

/** What a member reads of an error: what happened, and what to do. */
export function errorText(error: unknown) {
  if (error instanceof ApiException) {
    const code = error.code.toLowerCase().replaceAll(' ', '_')
    const known = families.map((family) => lookup(`${family}.${code}`)).find((text) => text !== undefined)
    if (known ?? error.text) return known ?? error.text!
  }
  if (error instanceof ToldException) return error.message
  if (error instanceof NoDataError && error.told) return error.told
  // The database says so, and the keychain.
  if (isDiskFull(error) || (error instanceof Error && isDiskFull(error.cause))) return t('core.errors.database.full')
  const kind = texts.find(([Kind]) => error instanceof Kind)
  return t(kind ? kind[1] : 'core.errors.general')
}
