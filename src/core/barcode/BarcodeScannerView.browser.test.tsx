import { flushSync } from 'react-dom'
import { createRoot, type Root } from 'react-dom/client'
import { Subject } from 'rxjs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { AppLifecycle } from '../device/lifecycle'
import { NavigationService } from '../navigation/navigationService'
import { services } from '../services'
import { BarcodeScannerView } from './BarcodeScannerView'
import { drawBarcode } from './drawBarcode'

const changes = new Subject<'paused' | 'resumed'>()
services.lazy(AppLifecycle, () => ({ changes }))

const types = ['qr'] as const
const place = document.body.appendChild(document.createElement('div'))
place.style.cssText = 'position: relative; width: 390px; height: 600px'
let root: Root
beforeEach(() => {
  root = createRoot(place)
})
afterEach(() => root.unmount())

const show = (take: (texts: readonly string[]) => Promise<boolean>) =>
  flushSync(() => root.render(<BarcodeScannerView types={types} take={take} />))

/** A camera that sees a code, so far from the middle of its picture. */
async function camera(code: string, away = 0) {
  const canvas = Object.assign(document.createElement('canvas'), { width: 720, height: 1280 })
  const context = canvas.getContext('2d')!
  const image = new Image(200, 200)
  image.src = drawBarcode(code, 'qr')!.address
  await image.decode()
  const draw = () => {
    context.fillStyle = '#fff'
    context.fillRect(0, 0, canvas.width, canvas.height)
    context.drawImage(image, 260, 540 + away, 200, 200)
  }
  draw()
  const timer = setInterval(draw, 50)
  const streams: MediaStream[] = []
  vi.spyOn(navigator.mediaDevices, 'getUserMedia').mockImplementation(async () => {
    streams.push(canvas.captureStream(20))
    return streams.at(-1)!
  })
  return { streams, end: () => clearInterval(timer) }
}

test('the reader that could not be fetched is fetched again, once there is a network', async () => {
  const offline = vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('Failed to fetch'))
  const take = vi.fn(async () => true)
  const { streams, end } = await camera('7046')
  show(take)
  await expect.poll(() => place.textContent).toContain('Netzwerkverbindung')
  expect(streams[0]!.getTracks().map(({ readyState }) => readyState)).toEqual(['ended'])
  offline.mockRestore()
  place.querySelector<HTMLElement>('[name=retry_button]')!.click()
  await expect.poll(() => take.mock.calls).toEqual([[['7046']]])
  end()
})

test('a code in the middle is read once, one at the edge never', async () => {
  const take = vi.fn(async () => true)
  const edge = await camera('edge', 450)
  show(take)
  await expect.poll(() => place.querySelector('[aria-busy=false]')).toBeTruthy()
  await new Promise((resolve) => setTimeout(resolve, 800))
  expect(take).not.toHaveBeenCalled()
  edge.end()
  flushSync(() => root.render(null))

  const middle = await camera('7046000012345678')
  show(take)
  await expect.poll(() => take.mock.calls).toEqual([[['7046000012345678']]])
  middle.end()
})

test('left and opened again in one moment, the app has its camera; closed, nothing stays on', async () => {
  const { streams, end } = await camera('x', 450)
  const isLive = () => streams.map((stream) => stream.getTracks().some((track) => track.readyState === 'live'))
  show(async () => false)
  await expect.poll(isLive).toEqual([true])
  changes.next('paused')
  changes.next('resumed')
  await expect.poll(isLive).toEqual([false, true])
  root.render(null)
  await expect.poll(isLive).toEqual([false, false])
  end()
})

test.each([
  ['NotAllowedError', 'Keine Berechtigungen für die Kamera', 4],
  ['NotFoundError', 'keinen Kamerascanner', 3],
  ['NotReadableError', 'Unbekanntes Problem', 3],
])('%s: the member learns what to do', async (name, text, ways) => {
  vi.spyOn(navigator.mediaDevices, 'getUserMedia').mockRejectedValue(new DOMException('', name))
  show(async () => false)
  await expect.poll(() => place.textContent).toContain(text)
  expect(place.querySelectorAll('button, input')).toHaveLength(ways)
})

test('a code that no camera reads is typed in', async () => {
  const take = vi.fn(async () => true)
  services.lazy(NavigationService, () => ({ showSheet: async () => '7046' }) as unknown as NavigationService)
  vi.spyOn(navigator.mediaDevices, 'getUserMedia').mockRejectedValue(new DOMException('', 'NotFoundError'))
  show(take)
  await expect.poll(() => place.textContent).toContain('Code eingeben')
  place.querySelector<HTMLElement>('[name=enter_code_button]')!.click()
  await expect.poll(() => take.mock.calls).toEqual([[['7046']]])
})
