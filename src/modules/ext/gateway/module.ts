import type { Module } from '../../../core/module'
import { MembersBackEnd } from '../../../core/network/endpoints'

/** What the brand's partner gateway knows of the members, in place of the platform. */
export const extGatewayModule: Module = {
  name: 'ext/gateway',
  services: (services) => services.lazy(MembersBackEnd, () => new MembersBackEnd('gateway')),
}
