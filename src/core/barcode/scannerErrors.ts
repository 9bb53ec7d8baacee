import { AppException } from '../errors'

export class BarcodeScannerException extends AppException {}
export class CameraPermissionDeniedException extends BarcodeScannerException {}
/** The phone has no camera. */
export class ScannerUnsupportedException extends BarcodeScannerException {}

const kinds: Record<string, typeof BarcodeScannerException> = {
  NotAllowedError: CameraPermissionDeniedException,
  NotFoundError: ScannerUnsupportedException,
  OverconstrainedError: ScannerUnsupportedException,
  NotSupportedError: ScannerUnsupportedException,
}

export function scannerException(cause: unknown) {
  const name = cause instanceof Error ? cause.name : ''
  return new (kinds[name] ?? BarcodeScannerException)(`Scanner: ${name}`, { cause })
}
