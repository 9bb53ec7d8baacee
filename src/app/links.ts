import { OwnLinks } from '../core/device/links'
import type { Module } from '../core/module'
import { DeepLinkReceiver } from '../core/navigation/deepLinkReceiver'
import { DeepLinksHandlerService } from '../core/navigation/deepLinksHandlerService'
import type { Services } from '../core/services'

/** The modules' links, in the order of the modules. */
export function registerLinks(services: Services, modules: readonly Module[]) {
  const resolver = new DeepLinksHandlerService(modules.flatMap(({ links = [] }) => links))
  const receiver = new DeepLinkReceiver(modules.flatMap(({ redirects = [] }) => redirects))
  services.lazy(DeepLinksHandlerService, () => resolver)
  services.lazy(DeepLinkReceiver, () => receiver)
  services.lazy(OwnLinks, () => receiver)
  return receiver
}
