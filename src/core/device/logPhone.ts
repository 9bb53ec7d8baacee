import { services } from '../services'
import { AppInfoService } from './appInfo'
import { DeviceInfoService } from './deviceInfo'
import { guarded } from './guarded'
import { logger } from './logger'

const app = logger('AppInfo')
const device = logger('DeviceInfo')
const values = ['name', 'brand', 'manufacturer', 'model', 'systemName', 'systemVersion', 'deviceId'] as const

/** Two lines that say which app runs on what; one that can't be had doesn't take the other along. Nobody waits for them. */
export async function logPhone() {
  await guarded(app, 'Failed to log app info', logApp, { answer: undefined })
  await guarded(device, 'Failed to log device info', logDevice, { answer: undefined })
}

async function logApp() {
  const { name, bundleId, version, build } = await services.get(AppInfoService).getAppInfo()
  app.info(`App Info: name: ${name}, bundleId: ${bundleId}, version: ${version}, build: ${build}`)
}

async function logDevice() {
  const info = await services.get(DeviceInfoService).getDeviceInfo()
  device.info(`Device Info: ${values.map((value) => `${value}: ${info[value] ?? null}`).join(', ')}`)
}
