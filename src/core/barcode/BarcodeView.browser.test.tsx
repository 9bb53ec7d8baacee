import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { beforeAll, expect, test } from 'vitest'
import { cdp, page } from 'vitest/browser'
import { BarcodeView } from './BarcodeView'
import { readBarcodes } from './readBarcodes'

// A higher one would be shown smaller, with blurred lines.
beforeAll(() => page.viewport(390, 600))

const types = ['qr', 'ean', 'code128', 'itf'] as const

async function seen(data: string, type: (typeof types)[number]) {
  const place = document.body.appendChild(document.createElement('div'))
  place.style.width = '288px'
  const root = createRoot(place)
  flushSync(() => root.render(<BarcodeView data={data} type={type} label="code" height={type === 'qr' ? 188 : 80} />))
  const height = place.offsetHeight
  await place.querySelector('img')?.decode()
  const picture = height ? await page.elementLocator(place).screenshot({ base64: true, save: false }) : null
  root.unmount()
  place.remove()
  return picture && readBarcodes(await (await fetch(`data:image/png;base64,${picture}`)).blob(), types)
}

test.each([
  ['qr', '7046000012345678'],
  ['qr', '7'],
  ['ean', '4006381333931'],
  ['code128', '7046000012345678'],
  ['itf', '14006381333938'],
] as const)('a picture of the screen reads as the %s code %s', async (type, data) => {
  expect(await seen(data, type)).toEqual([data])
})

test('the card is read in the device’s own colours, too', async () => {
  const choose = (value: string) =>
    cdp().send('Emulation.setEmulatedMedia', {
      features: [
        { name: 'forced-colors', value },
        { name: 'prefers-color-scheme', value: value && 'dark' },
      ],
    })
  await choose('active')
  expect(await seen('7046000012345678', 'code128')).toEqual(['7046000012345678'])
  await choose('')
})

test.each([
  ['ean', 'ABC'],
  ['ean', '4006381333932'],
  ['itf', '1234567'],
] as const)('what the kind %s cannot hold takes no room: %s', async (type, data) => {
  expect(await seen(data, type)).toBeNull()
})
