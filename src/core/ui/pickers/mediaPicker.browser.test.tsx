import { createRoot } from 'react-dom/client'
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import type { Phone } from '../../device/phone'
import { PickPhotoException } from '../../device/pickPhoto'
import { PreferencesService } from '../../device/storage'
import { NavigationService } from '../../navigation/navigationService'
import { services } from '../../services'
import { errorText } from '../screens/errorText'
import { SheetView } from '../screens/SheetView'
import { cropPhotoSheet } from './cropPhotoSheet'
import { MediaPickerService } from './mediaPicker'
import { cropPhoto } from './sheets'

const stored = new Map<string, unknown>()
const photos = { pick: vi.fn(), lost: vi.fn() }
const picker = new MediaPickerService({ photos } as unknown as Phone)
services.lazy<unknown>(PreferencesService, () => ({
  get: async (key: string) => stored.get(key) ?? null,
  set: async (key: string, value: unknown) => void (value === null ? stored.delete(key) : stored.set(key, value)),
}))
services.lazy<unknown>(NavigationService, () => ({
  showSheet: (_: unknown, args: unknown) =>
    new Promise((resolve) => {
      const root = createRoot(document.body.appendChild(document.createElement('div')))
      const close = (answer?: unknown) => {
        root.unmount()
        resolve(answer)
      }
      root.render(
        <SheetView kind={cropPhoto as never} sheet={cropPhotoSheet.sheet as never} args={args} close={close} />,
      )
    }),
}))

/** Red at both ends, green in the middle. */
async function photo() {
  const canvas = new OffscreenCanvas(900, 300)
  const draw = canvas.getContext('2d')!
  for (const [at, colour] of ['#f00', '#0f0', '#f00'].entries()) {
    draw.fillStyle = colour
    draw.fillRect(at * 300, 0, 300, 300)
  }
  return canvas.convertToBlob()
}

beforeEach(() => stored.clear())

test('the member gets the part of his photo that he sees in the circle, small enough to send', async () => {
  photos.pick.mockImplementation(async () => {
    // Noted for the case that the system ends the app now.
    expect(JSON.parse(String(stored.get('MediaPickerActionKey')))).toMatchObject({
      id: 'customer_avatar',
      cropStyle: 'circle',
    })
    return photo()
  })
  const picked = picker.pickImageFromGallery('customer_avatar')
  await page.getByRole('button', { name: 'Fertig' }).click()
  const cut = await picked
  expect(cut?.type).toBe('image/jpeg')
  const image = await createImageBitmap(cut!)
  expect([image.width, image.height]).toEqual([160, 160])
  const draw = new OffscreenCanvas(160, 160).getContext('2d')!
  draw.drawImage(image, 0, 0)
  for (const x of [3, 157]) expect(draw.getImageData(x, 80, 1, 1).data[1]).toBeGreaterThan(200)
  expect(stored.size).toBe(0)
})

test('a tap on “Fertig” counts though the photo is still on its way into the circle', async () => {
  photos.pick.mockResolvedValue(await photo())
  const late = (['naturalWidth', 'naturalHeight'] as const).map((side) =>
    vi.spyOn(HTMLImageElement.prototype, side, 'get').mockReturnValue(0),
  )
  const picked = picker.pickImageFromGallery('customer_avatar')
  await page.getByRole('button', { name: 'Fertig' }).click()
  await expect.poll(() => document.querySelector('[data-acting]')).not.toBeNull()
  for (const size of late) size.mockRestore()
  document.querySelector('img')!.dispatchEvent(new Event('load'))
  expect((await picked)?.size).toBeGreaterThan(0)
})

test('by buttons alone the photo moves as far as it reaches', async () => {
  photos.pick.mockResolvedValue(await photo())
  const picked = picker.pickImageFromGallery('customer_avatar')
  await expect.poll(() => document.querySelector('img')?.naturalWidth).toBe(900)
  await page.getByRole('button', { name: 'Vergrößern' }).click()
  for (let step = 0; step < 14; step++) await page.getByRole('button', { name: 'Foto nach rechts' }).click()
  await page.getByRole('button', { name: 'Fertig' }).click()
  const image = await createImageBitmap((await picked)!)
  const draw = new OffscreenCanvas(160, 160).getContext('2d')!
  draw.drawImage(image, 0, 0)
  for (const x of [3, 157]) expect([...draw.getImageData(x, 80, 1, 1).data.slice(0, 2)]).toEqual([254, 0])
})

test('a photo that was taken while the system had ended the app is there for who asked for it, once', async () => {
  stored.set('MediaPickerActionKey', JSON.stringify({ id: 'customer_avatar' }))
  photos.lost.mockResolvedValue(await photo())
  expect(await picker.restorePendingPick('other')).toBeNull()
  const restored = picker.restorePendingPick('customer_avatar')
  await page.getByRole('button', { name: 'Fertig' }).click()
  expect((await restored)?.size).toBeGreaterThan(0)
  expect(await picker.restorePendingPick('customer_avatar')).toBeNull()
})

test.each([
  ['camera', 'refused', 'Keine Berechtigungen für die Kamera'],
  ['gallery', 'refused', 'Keine Berechtigungen für die Galerie'],
  ['camera', 'missing', 'unterstützt keine Kamera'],
  ['gallery', 'other', 'fehlgeschlagen'],
] as const)('without a photo from the %s, as it is %s, the member learns what to do', async (source, reason, text) => {
  photos.pick.mockRejectedValue(new PickPhotoException(reason))
  const pick = source === 'camera' ? picker.pickImageFromCamera : picker.pickImageFromGallery
  expect(await pick('customer_avatar').catch(errorText)).toContain(text)
  expect(stored.size).toBe(0)
})

test.each([
  ['that is no photo', new Blob(['ftypheic'], { type: 'image/heic' })],
  ['of 25 MB', new Blob([new Uint8Array(25e6)], { type: 'image/jpeg' })],
])('a file %s says so, in place of an empty circle', async (_, file) => {
  photos.pick.mockResolvedValue(file)
  expect(await picker.pickImageFromGallery('customer_avatar').catch(errorText)).toContain('anderes Foto')
})
