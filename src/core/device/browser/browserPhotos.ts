import type { Photos } from '../pickPhoto'

export const browserPhotos: Photos = {
  pick: (source) =>
    new Promise((resolve) => {
      const input = document.createElement('input')
      input.type = 'file'
      input.accept = 'image/*'
      if (source === 'camera') input.capture = 'user'
      input.addEventListener('change', () => resolve(input.files?.[0] ?? null))
      input.addEventListener('cancel', () => resolve(null))
      input.click()
    }),
  lost: async () => null,
}
