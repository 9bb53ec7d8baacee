import { AppException } from '../../errors'

export class PdfException extends AppException {}
