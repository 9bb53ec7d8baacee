import { imageDimensionsFromData } from 'image-dimensions'

export interface ImageHeader {
  width: number
  height: number
  frames: number
}

/** Reads what an image says of itself, without decoding it. null: no format that the app shows. */
export function readImageHeader(bytes: Uint8Array): ImageHeader | null {
  const size = imageDimensionsFromData(bytes) ?? bitmapSize(bytes)
  if (size) return { width: size.width, height: size.height, frames: frames(bytes) }
  return drawingSize(bytes)
}

const view = (bytes: Uint8Array) => new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength)
const begins = (bytes: Uint8Array, letters: string, at = 0) =>
  [...letters].every((letter, index) => bytes[at + index] === letter.charCodeAt(0))

function bitmapSize(bytes: Uint8Array) {
  if (!begins(bytes, 'BM') || bytes.length < 26) return null
  return { width: Math.abs(view(bytes).getInt32(18, true)), height: Math.abs(view(bytes).getInt32(22, true)) }
}

function frames(bytes: Uint8Array) {
  if (begins(bytes, 'GIF8')) return gifFrames(bytes)
  if (begins(bytes, 'RIFF')) return webpFrames(bytes)
  if (begins(bytes, 'PNG', 1)) return pngFrames(bytes)
  return 1
}

function pngFrames(bytes: Uint8Array) {
  for (let at = 8; at + 12 <= bytes.length && !begins(bytes, 'IDAT', at + 4); at += view(bytes).getUint32(at) + 12)
    if (begins(bytes, 'acTL', at + 4)) return view(bytes).getUint32(at + 8)
  return 1
}

function webpFrames(bytes: Uint8Array) {
  let count = 0
  for (let at = 12; at + 8 <= bytes.length; ) {
    if (begins(bytes, 'ANMF', at)) count++
    const length = view(bytes).getUint32(at + 4, true)
    at += 8 + length + (length % 2)
  }
  return count || 1
}

/** One block after the other: each frame has a descriptor, and data in pieces that say how long they are. */
function gifFrames(bytes: Uint8Array) {
  const colours = (flags = 0) => (flags & 0x80 ? 3 * 2 ** ((flags & 7) + 1) : 0)
  const afterPieces = (start: number) => {
    let at = start
    while (bytes[at]) at += bytes[at]! + 1
    return at + 1
  }
  let count = 0
  let at = 13 + colours(bytes[10])
  while (at < bytes.length) {
    if (bytes[at] === 0x21) at = afterPieces(at + 2)
    else if (bytes[at] === 0x2c) {
      count++
      at = afterPieces(at + 11 + colours(bytes[at + 9]))
    } else break
  }
  return count
}

const beforeRoot = /^\uFEFF?(?:\s|<\?xml[^>]*>|<!--[\s\S]*?-->|<!DOCTYPE svg[^>[]*>)*/i
// An image runs none of it. A file that holds it all the same is no picture.
const program = /<!ENTITY|\son\w+\s*=|javascript:/i
const tag = (names: string) => new RegExp(`<(?:[^\\s<>/]+:)?(?:${names})\\b[^>]*>?`, 'i')
// Drawn within each other, a few lines of these keep a browser busy for ever; an image within can have any size.
const endless = tag('script|foreignObject|use|image|pattern|mask|marker|filter|animate\\w*|set')
// So do these, as properties. Many programs write that there is none.
const filtered = /filter\s*[:=](?!["'\s]*none)/i
const clip = tag('clipPath|style')
const clipEnd = tag('/clipPath|/style')
/** A longer one takes seconds to draw. */
const longestDrawing = 1_000_000

/** Shapes, words and colours, and clips that hold no other clip. */
const isPlain = (drawing: string) =>
  drawing.length <= longestDrawing &&
  !program.test(drawing) &&
  !endless.test(drawing) &&
  !filtered.test(drawing) &&
  !drawing.split(clip).some((part, at) => at > 0 && /clip-path|[\\&]/i.test(part.split(clipEnd, 1)[0]!))

function drawingSize(bytes: Uint8Array): ImageHeader | null {
  if (![0x3c, 0xef, 0x20, 0x0a, 0x0d, 0x09].includes(bytes[0] ?? 0)) return null
  const text = new TextDecoder().decode(bytes)
  const root = /^<svg\b[^>]*>/i.exec(text.slice(beforeRoot.exec(text)?.[0].length))?.[0]
  if (!root || !isPlain(text)) return null
  const side = (name: string) => Number.parseFloat(new RegExp(`\\s${name}=["']([\\d.]+)`).exec(root)?.[1] ?? '0')
  return { width: side('width'), height: side('height'), frames: 1 }
}
