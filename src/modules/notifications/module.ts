import { Phone } from '../../core/device/phone'
import type { Module } from '../../core/module'
import { AppBadgeService } from './appBadgeService'
import { NotificationsService } from './notificationsService'

export const notificationsModule: Module = {
  name: 'notifications',
  services(services) {
    services.lazy(NotificationsService, () => new NotificationsService(services.get(Phone)))
    services.lazy(AppBadgeService, () => new AppBadgeService(services.get(Phone)))
  },
}
