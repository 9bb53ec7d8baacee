import { Resvg } from '@resvg/resvg-js'
import { expect, test } from 'vitest'
import { svg } from './draw.ts'
import { drawNativeFiles } from './native.ts'

test('the App Store gets an icon that other programs can read, without transparency', () => {
  const icon = drawNativeFiles().get('ios/App/App/Assets.xcassets/AppIcon.appiconset/AppIcon-512@2x.png')!
  const colourType = icon[25]
  expect(colourType).toBe(2)
  const shown = `<image width="9" height="9" href="data:image/png;base64,${icon.toString('base64')}"/>`
  const { pixels } = new Resvg(svg(9, 9, shown)).render()
  const pixel = (x: number, y: number) => [...pixels.subarray((y * 9 + x) * 4, (y * 9 + x) * 4 + 4)]
  expect(pixel(0, 0)).toEqual([0x0c, 0x47, 0x9d, 255])
  expect(pixel(4, 4)).toEqual([0x1f, 0x5d, 0xb8, 255])
}, 30_000)
