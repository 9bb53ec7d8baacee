import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { BehaviorSubject } from 'rxjs'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { NetworkConnectivityService } from '../../device/connectivity'
import { NetworkTimeoutException, NoConnectionException } from '../../errors'
import { VyrImagesService } from '../../files/stores'
import { ApiClient, type Call } from '../../network/apiClient'
import { services } from '../../services'
import { IsShown } from '../screens/isShown'
import { RemoteImage } from './RemoteImage'

const root = createRoot(document.body.appendChild(document.createElement('div')))
const asked: string[] = []
const files: Record<string, () => Promise<Blob> | Blob> = {
  '/files/photo.png': () => drawn(3000, 1000),
  '/files/huge.bmp': () =>
    new Blob([new Uint8Array([0x42, 0x4d, ...Array(16).fill(0), 0x30, 0x75, 0, 0, 0x30, 0x75, 0, 0])]),
  '/files/script.svg': () => new Blob(['<svg><script>alert(1)</script></svg>'], { type: 'image/svg+xml' }),
  '/files/page.png': () => new Blob(['<!doctype html>Bitte anmelden'], { type: 'image/png' }),
  // What a browser says when it has followed enough redirects.
  '/files/endless.png': () => Promise.reject(new NoConnectionException('Too many redirects')),
}
services.lazy<unknown>(ApiClient, () => ({
  async fetchFile({ path }: Call) {
    asked.push(path)
    return { file: await files[path]!(), headers: new Headers({ 'cache-control': 'no-cache' }) }
  },
}))

async function drawn(width: number, height: number) {
  const canvas = new OffscreenCanvas(width, height)
  canvas.getContext('2d')!.fillRect(0, 0, width, height)
  return canvas.convertToBlob()
}

beforeEach(async () => {
  services.lazy(VyrImagesService, () => new VyrImagesService())
  await services.get(VyrImagesService).removeAll()
})
afterEach(() => root.render(null))

test('a picture that is larger than a screen shows scaled down', async () => {
  root.render(<RemoteImage file="photo.png" />)
  const shown = () => [...document.images].map(({ naturalWidth, naturalHeight }) => [naturalWidth, naturalHeight])
  await expect.poll(shown).toEqual([[2048, 683]])
})

test('a picture that came too slowly, or has changed, shows when the member comes back to its page', async () => {
  const show = (shown: boolean) =>
    root.render(
      <IsShown value={shown}>
        <RemoteImage file="new.png" />
      </IsShown>,
    )
  files['/files/new.png'] = () => Promise.reject(new NetworkTimeoutException('No answer in time'))
  show(true)
  await expect.poll(() => document.images[0]?.src).toContain('placeholder_small')
  files['/files/new.png'] = () => drawn(20, 10)
  flushSync(() => show(false))
  show(true)
  await expect.poll(() => document.images[0]?.naturalWidth).toBe(20)
  files['/files/new.png'] = () => drawn(40, 10)
  flushSync(() => show(false))
  show(true)
  await expect.poll(() => document.images[0]?.naturalWidth).toBe(40)
})

test('a picture that had no connection comes with it', async () => {
  const connected = new BehaviorSubject(false)
  services.lazy<unknown>(NetworkConnectivityService, () => ({ watchConnectivity: () => connected }))
  files['/files/late.png'] = () => Promise.reject(new NoConnectionException('No connection'))
  root.render(<RemoteImage file="late.png" />)
  await expect.poll(() => document.images[0]?.src).toContain('placeholder_small')
  files['/files/late.png'] = () => drawn(30, 10)
  connected.next(true)
  await expect.poll(() => document.images[0]?.naturalWidth).toBe(30)
})

test.each(['huge.bmp', 'script.svg', 'page.png', 'endless.png'])(
  '%s gives way to the stand-in, for good',
  async (name) => {
    asked.length = 0
    for (const _ of [1, 2]) {
      root.render(<RemoteImage file={name} />)
      await expect.poll(() => document.images[0]?.src).toContain('placeholder_small')
      root.render(null)
      await expect.poll(() => document.images.length).toBe(0)
    }
    expect(asked.length).toBe(name === 'endless.png' ? 2 : 1)
  },
)
