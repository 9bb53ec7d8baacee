const limit = 2 ** 24
const high = 2 ** 32
/** The upper half of the smallest 64-bit integer, which stands for null. */
const noLong = -(2 ** 31)

const encoder = new TextEncoder()
const decoder = new TextDecoder('utf-8', { fatal: true, ignoreBOM: true })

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

  setLong(at: number, value: number | null) {
    this.view.setUint32(at, value ?? 0, true)
    this.view.setInt32(at + 4, value === null ? noLong : Math.floor(value / high), true)
  }

  /** Appends the text's bytes and gives their number. */
  append(text: string) {
    const { bytes, end } = this
    // Most texts are short and plain: cheaper here than a call of the encoder.
    if (text.length < 32) {
      let at = 0
      for (; at < text.length; at++) {
        const code = text.charCodeAt(at)
        if (code > 127) break
        bytes[end + at] = code
      }
      if (at === text.length) {
        this.end += at
        return at
      }
    }
    const { written } = encoder.encodeInto(text, bytes.subarray(end))
    this.end += written
    return written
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
    if (length < 16) {
      let text = ''
      const end = at + length
      for (; at < end; at++) {
        const code = bytes[at]!
        if (code > 127) break
        text += String.fromCharCode(code)
      }
      if (at === end) return text
      at = end - length
    }
    return decoder.decode(bytes.subarray(at, at + length))
  }
}
