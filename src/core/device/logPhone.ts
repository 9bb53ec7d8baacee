import { services } from '../services'
import { AppInfoService } from './appInfo'
import { DeviceInfoService } from './deviceInfo'
import { logger } from './logger'

/** Two lines that say which app runs on what. Nobody waits for them. */
export async function logPhone() {
  const { name, bundleId, version, build } = await services.get(AppInfoService).getAppInfo()
  logger('AppInfo').info(`App Info: name: ${name}, bundleId: ${bundleId}, version: ${version}, build: ${build}`)
  const device = await services.get(DeviceInfoService).getDeviceInfo()
  const values = ['name', 'brand', 'manufacturer', 'model', 'systemName', 'systemVersion', 'deviceId'] as const
  logger('DeviceInfo').info(`Device Info: ${values.map((value) => `${value}: ${device[value] ?? null}`).join(', ')}`)
}
