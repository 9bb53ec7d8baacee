import { openOutside } from '../openOutside'
import type { PhotoSource, Photos } from '../pickPhoto'

export const browserPhotos: Photos = {
  pick: async (source) => (await openOutside(() => choose(source))) || null,
  lost: async () => null,
}

const choose = (source: PhotoSource) =>
  new Promise<File | null>((resolve) => {
    const input = document.createElement('input')
    input.type = 'file'
    input.accept = 'image/*'
    if (source === 'camera') input.capture = 'user'
    const answer = (photo: File | null) => {
      input.remove()
      resolve(photo)
    }
    input.addEventListener('change', () => answer(input.files?.[0] ?? null))
    input.addEventListener('cancel', () => answer(null))
    // One that stands nowhere Safari may forget while the member chooses, and his photo with it.
    input.hidden = true
    document.body.append(input)
    input.click()
  })
