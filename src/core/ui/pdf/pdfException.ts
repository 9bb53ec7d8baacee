import { AppException } from '../../network/errors'

export class PdfException extends AppException {}
