import { code128, drawingSVG, ean13, itf14, qrcode } from 'bwip-js/browser'
import type { VyrBarcodeDisplayType } from '../reference/parameters'

// The empty edge on both sides belongs to the code: without it a scanner doesn't find where the bars begin.
const kinds = {
  // Two units of the drawing make one module of a QR code.
  qr: { encode: qrcode, options: { eclevel: 'L', padding: 8 }, unit: 2, edge: 4 },
  ean: { encode: ean13, options: { height: 1, paddingwidth: 11 }, unit: 1, edge: 11 },
  code128: { encode: code128, options: { height: 1, paddingwidth: 10 }, unit: 1, edge: 10 },
  itf: { encode: itf14, options: { height: 1, paddingwidth: 10, showborder: false }, unit: 1, edge: 10 },
}

interface DrawnBarcode {
  address: string
  /** How many of the code's thinnest lines fit side by side, with the empty edges and without. */
  modules: number
  inner: number
}

/** Black on white; null when this kind of code can't hold the data. */
export function drawBarcode(data: string, type: VyrBarcodeDisplayType): DrawnBarcode | null {
  const { encode, options, unit, edge } = kinds[type]
  let drawing: string
  try {
    drawing = encode({ bcid: '', text: data, scale: 1, ...options }, drawingSVG())
  } catch {
    return null
  }
  const modules = Number(drawing.match(/viewBox="0 0 (\d+)/)![1]) / unit
  const svg = drawing.replace('<svg', '<svg preserveAspectRatio="none" shape-rendering="crispEdges"')
  return { address: `data:image/svg+xml,${encodeURIComponent(svg)}`, modules, inner: modules - 2 * edge }
}
