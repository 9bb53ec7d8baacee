import type { Examples } from '../../gallery/examples'
import { BarcodeView } from './BarcodeView'

export default {
  'BarcodeView: qr': <BarcodeView type="qr" data="7046000012345678" label="QR" height={188} />,
  'BarcodeView: ean': <BarcodeView type="ean" data="4006381333931" label="EAN" height={80} />,
  'BarcodeView: code128': <BarcodeView type="code128" data="7046000012345678" label="Code 128" height={80} />,
  'BarcodeView: itf': <BarcodeView type="itf" data="14006381333938" label="ITF" height={80} />,
} satisfies Examples
