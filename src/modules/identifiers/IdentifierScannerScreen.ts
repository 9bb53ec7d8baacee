import { scannerScreen } from '../../core/barcode/scannerScreen'

/** Reads the number of a card that the member holds in his hand. */
export const IdentifierScannerScreen = scannerScreen({
  title: 'identifiers.scanner.title',
  types: 'CARD_BARCODE_SCANNER_TYPES',
  find: ([text]) => text,
})
