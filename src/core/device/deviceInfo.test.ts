import { expect, test } from 'vitest'
import { DeviceInfoService } from './deviceInfo'

const service = (width: number, height: number, model: string | Error, hinge = false) =>
  new DeviceInfoService({
    screenSize: () => ({ width, height }),
    invoke: async <T>(_: string, method: string) => (method === 'hasSystemFeature' && hinge) as T,
    device: async () => {
      if (model instanceof Error) throw model
      return { model }
    },
  })

test.each([
  [390, 844, 'Pixel 9', 'phone'],
  [600, 960, 'Pixel 9', 'phone'],
  [960, 600.5, 'Galaxy Tab S9', 'tablet'],
  [884, 1104, 'Galaxy Z FOLD6', 'phone'],
  [960, 800, new Error('No model'), 'tablet'],
])('%f × %f, %s: %s', async (width, height, model, factor) => {
  expect(await service(width, height, model).formFactor()).toBe(factor)
})

test('a phone with a hinge is a phone, whatever its model is called', async () => {
  expect(await service(960, 800, 'SM-F946B', true).formFactor()).toBe('phone')
})
