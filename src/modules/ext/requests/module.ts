import type { Module } from '../../../core/module'
import { RequestHeadersService } from '../../../core/network/requestHeaders'
import { ProgressTrackersRepository } from '../../../core/reference/progressTrackers'
import { ExtRequestHeadersService } from './extRequestHeadersService'
import { ExtSessionTrackingService } from './sessionTracking'

export const extRequestsModule: Module = {
  name: 'ext/requests',
  services(services) {
    services.lazy(ExtSessionTrackingService, () => new ExtSessionTrackingService())
    services.lazy(RequestHeadersService, () => new ExtRequestHeadersService())
    services.lazy(ProgressTrackersRepository, () => new ProgressTrackersRepository('gateway'))
  },
}
