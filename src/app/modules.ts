import type { Module } from '../core/module'
import type { Route } from '../core/navigation/route'
import { authorizationModule } from '../modules/authorization/module'
import { couponsModule } from '../modules/coupons/module'
import { extAuthorizationModule } from '../modules/ext/authorization/module'
import { extCouponsModule } from '../modules/ext/coupons/module'
import { coreModule } from './coreModule'

const platform: readonly Module[] = [authorizationModule, coreModule, couponsModule]
const brand: readonly Module[] = [extAuthorizationModule, extCouponsModule]

/** In this order: what a later module registers takes the place of an earlier one's. */
export const moduleList = (edition: 'brand' | 'platform') => (edition === 'brand' ? [...platform, ...brand] : platform)

/** Finds the screen of a route. A later module's takes the place of an earlier one's. */
export function screenFinder(modules: readonly Module[]) {
  const pages = new Map(modules.flatMap((module) => module.pages ?? []).map(({ route, load }) => [route.name, load]))
  return async (route: Route<never>) => {
    const load = pages.get(route.name)
    return load ? load() : (await import('./MissingScreen')).missingScreen(route.name)
  }
}
