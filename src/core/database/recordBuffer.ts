const limit = 2 ** 24
const high = 2 ** 32
/** The upper half of the smallest 64-bit integer, which stands for null. */
const noLong = -(2 ** 31)

const decoder = new TextDecoder('utf-8', { fatal: true, ignoreBOM: true })

/** Most texts are short: those cost less here than a call of the decoder, and sort faster. */
const short = 64
const codesOf = Array.from({ length: short }, (_, length) => new Array<number>(length).fill(0))

/** Codes, days and towns come again and again: one text serves all records, which spares memory and its clearing. */
const known = new Array<string>(4096).fill('')

/** Records lie in it one after the other. */
export class RecordBuffer {
  bytes: Uint8Array<ArrayBuffer>
  view: DataView<ArrayBuffer>
  /** Where the next text, list or record goes. */
  end = 0

  constructor(bytes = new Uint8Array(4096)) {
    this.bytes = bytes
    this.view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength)
  }

  /** Makes room for so many more bytes. */
  reserve(length: number) {
    if (this.end + length <= this.bytes.length) return
    const wider = new Uint8Array(Math.max(2 * this.bytes.length, this.end + length))
    wider.set(this.bytes.subarray(0, this.end))
    this.bytes = wider
    this.view = new DataView(wider.buffer)
  }

  number3(at: number) {
    const { bytes } = this
    return bytes[at]! | (bytes[at + 1]! << 8) | (bytes[at + 2]! << 16)
  }

  setNumber3(at: number, value: number) {
    if (value >= limit) throw new RangeError('A record has less than 16 MB')
    this.bytes[at] = value
    this.bytes[at + 1] = value >> 8
    this.bytes[at + 2] = value >> 16
  }

  long(at: number) {
    const upper = this.view.getInt32(at + 4, true)
    return upper === noLong ? null : upper * high + this.view.getUint32(at, true)
  }

  /** NaN is no number either: what a date without a time gives. */
  setLong(at: number, value: number) {
    this.view.setUint32(at, value, true)
    this.view.setInt32(at + 4, Number.isNaN(value) ? noLong : Math.floor(value / high), true)
  }

  /**
   * Appends the text in UTF-8 and gives its length. The browser's own encoder first copies each text that it hasn't
   * seen, which takes far longer.
   */
  append(text: string) {
    const { bytes, end } = this
    let at = end
    for (let index = 0; index < text.length; index++) {
      let code = text.charCodeAt(index)
      if (code < 0x80) {
        bytes[at++] = code
        continue
      }
      if (code >= 0xd800 && code < 0xe000) {
        // Half a pair is no character: it reads back as the one that stands for what is unknown.
        const point = text.codePointAt(index)!
        code = point > 0xffff ? point : 0xfffd
      }
      if (code < 0x800) bytes[at++] = 0xc0 | (code >> 6)
      else {
        if (code < 0x10000) bytes[at++] = 0xe0 | (code >> 12)
        else {
          index++
          bytes[at++] = 0xf0 | (code >> 18)
          bytes[at++] = 0x80 | ((code >> 12) & 0x3f)
        }
        bytes[at++] = 0x80 | ((code >> 6) & 0x3f)
      }
      bytes[at++] = 0x80 | (code & 0x3f)
    }
    this.end = at
    return at - end
  }

  /** Of what was written from here on. */
  hash(from: number) {
    const { view, end } = this
    let hash = end - from
    for (; from + 4 <= end; from += 4) hash = Math.imul(hash ^ view.getInt32(from, true), 0x01000193)
    for (; from < end; from++) hash = Math.imul(hash ^ view.getUint8(from), 0x01000193)
    return hash
  }

  text(at: number, length: number) {
    const { bytes } = this
    if (length < short) {
      const codes = codesOf[length]!
      const end = at + length
      let count = 0
      let index = at
      let hash = length
      while (index < end) {
        const byte = bytes[index]!
        const next = bytes[index + 1]!
        hash = Math.imul(hash ^ byte, 0x01000193)
        if (byte < 0x80) codes[count] = byte
        // An accented letter has two bytes.
        else if (byte > 0xc1 && byte < 0xe0 && next >> 6 === 2) codes[count] = ((byte & 0x1f) << 6) | (next & 0x3f)
        else break
        count++
        index += byte < 0x80 ? 1 : 2
      }
      if (index === end) {
        const place = (hash ^ (hash >>> 16)) & 4095
        if (!consistsOf(known[place]!, codes, count))
          known[place] = String.fromCharCode.apply(null, count === length ? codes : codes.slice(0, count))
        return known[place]!
      }
    }
    return decoder.decode(bytes.subarray(at, at + length))
  }
}

function consistsOf(text: string, codes: readonly number[], count: number) {
  if (text.length !== count) return false
  for (let index = 0; index < count; index++) if (text.charCodeAt(index) !== codes[index]) return false
  return true
}
