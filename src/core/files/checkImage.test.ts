import { expect, test } from 'vitest'
import { checkImageBytes, checkUploadImageFile, decodeMemoryImage } from './checkImage'
import { avatar, html, lottie, thumbnail } from './imagePolicies'

const bytes = (...parts: (string | readonly number[])[]) =>
  Uint8Array.from(
    parts.flatMap((part) => (typeof part === 'string' ? [...part].map((one) => one.charCodeAt(0)) : part)),
  )
const big = (value: number) => [value >>> 24, (value >>> 16) & 255, (value >>> 8) & 255, value & 255]
const little = (value: number) => big(value).reverse()

/** Only as much of each file as says what it is. */
const png = (width: number, height: number, frames = 1) =>
  bytes(
    [137, 80, 78, 71, 13, 10, 26, 10],
    [...big(13), ...bytes('IHDR'), ...big(width), ...big(height), 8, 6, 0, 0, 0, 0, 0, 0, 0],
    frames > 1 ? [...big(8), ...bytes('acTL'), ...big(frames), 0, 0, 0, 0, 0, 0, 0, 0] : [],
    [...big(0), ...bytes('IDAT'), 0, 0, 0, 0],
  )
const gif = (frames: number) => {
  const frame = [0x21, 0xf9, 4, 0, 0, 0, 0, 0, 0x2c, 0, 0, 0, 0, 1, 0, 1, 0, 0, 2, 2, 0x4c, 1, 0]
  return bytes('GIF89a', [1, 0, 1, 0, 0x80, 0, 0], [0, 0, 0, 255, 255, 255], Array(frames).fill(frame).flat(), [0x3b])
}
const webp = (frames: number) => {
  const head = bytes('VP8X', little(10), [2, 0, 0, 0, 9, 0, 0, 9, 0, 0])
  const frame = [...bytes('ANMF'), ...little(3), 1, 2, 3, 0]
  return bytes('RIFF', little(100), 'WEBP', [...head], Array(frames).fill(frame).flat())
}
const box = '<path d="M0 0"/>'
const drawing = (content: string) => `<svg width="24" height="24">${content}</svg>`
const bmp = (width: number, height: number) => bytes('BM', Array(16).fill(0), little(width), little(height))

test.each([
  ['at the limit', png(2000, 2000), avatar, null],
  ['one column more', png(2001, 2000), avatar, 'tooManyPixels (2001x2000, limit 4000000 pixels)'],
  ['of 30,000 by 30,000', png(30_000, 30_000), html, 'dimensionTooLarge (30000x30000, limit 8192)'],
  ['a flat strip', png(8193, 10), thumbnail, 'dimensionTooLarge (8193x10, limit 8192)'],
  ['an uncompressed one, stored upside down', bmp(9000, -9000), thumbnail, 'dimensionTooLarge'],
  ['a PNG that moves', png(10, 10, 2), lottie, 'tooManyFrames (2 frames, limit 1)'],
  ['a GIF that moves', gif(2), avatar, 'tooManyFrames (2 frames, limit 1)'],
  ['a GIF that stands still', gif(1), avatar, null],
  ['a WebP that moves for long', webp(101), html, 'tooManyFrames (101 frames, limit 100)'],
  ['a file that is too long', new Uint8Array(html.maxBytes + 1), html, 'tooManyBytes (5242881 bytes, limit 5242880)'],
  ['a web page', bytes('<!doctype html><title>Anmelden</title><svg></svg>'), html, 'unsupportedType (image format)'],
  ['a TIFF', bytes('II*\0', Array(20).fill(0)), html, 'unsupportedType (image format)'],
  ['a drawing', bytes('<?xml version="1.0"?><!-- a --><svg width="24" height="24"><path d="M0 0"/></svg>'), html, null],
  ['a drawing of a huge size', bytes('<svg width="30000" height="30000"/>'), html, 'dimensionTooLarge'],
  ['a drawing with a script', bytes('<svg><script>alert(1)</script></svg>'), html, 'unsupportedType'],
  ['a drawing that runs when it loads', bytes('<svg onload="alert(1)"/>'), html, 'unsupportedType'],
  [
    'a drawing with clips',
    bytes(drawing(`<clipPath id="clip-path">${box}</clipPath><g clip-path="url(#a)"/>`)),
    html,
    null,
  ],
  ['a drawing that repeats itself', bytes(drawing('<s:use href="#a"/>'.repeat(9))), html, 'unsupportedType'],
  ['a drawing with a photo', bytes(drawing('<image href="data:image/png;base64,A"/>')), html, 'unsupportedType'],
  [
    'a drawing with clips within clips',
    bytes(drawing(`<clipPath id="a"><g>${box}</g><path clip-path="url(#b)"/></clipPath>`)),
    html,
    'unsupportedType',
  ],
  ['a drawing that grows', bytes('<!DOCTYPE svg [<!ENTITY a "aaa">]><svg>&a;</svg>'), html, 'unsupportedType'],
])('%s', (_, image, policy, refusal) => {
  const check = () => checkImageBytes(image, policy)
  if (refusal) expect(check).toThrow(refusal)
  else expect(check).not.toThrow()
})

test('the member can send a photo, but no document with the name of one', async () => {
  await checkUploadImageFile(new File([png(4000, 3000)], 'photo.png'))
  await expect(checkUploadImageFile(new File(['%PDF-1.7'], 'photo.png'))).rejects.toThrow('unsupportedType')
})

test.each([
  ['nothing', null],
  ['no base64', '###'],
  ['another kind of file', btoa('%PDF-1.7')],
  ['more than a picture needs', 'A'.repeat(2_796_208)],
])('a member whose picture is %s has none', async (_, text) => {
  expect(await decodeMemoryImage(text)).toBeNull()
})
