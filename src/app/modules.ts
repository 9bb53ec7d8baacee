import { dialogsModule } from '../core/dialogs/module'
import type { Module } from '../core/module'
import type { Views } from '../core/navigation/navigationService'
import { referenceModule } from '../core/reference/module'
import { pickersModule } from '../core/ui/pickers/module'
import { authorizationModule } from '../modules/authorization/module'
import { cmsModule } from '../modules/cms/module'
import { couponsModule } from '../modules/coupons/module'
import { extAuthorizationModule } from '../modules/ext/authorization/module'
import { extCouponsModule } from '../modules/ext/coupons/module'
import { coreModule } from './coreModule'

const platform: readonly Module[] = [
  authorizationModule,
  coreModule,
  referenceModule,
  dialogsModule,
  pickersModule,
  cmsModule,
  couponsModule,
]
const brand: readonly Module[] = [extAuthorizationModule, extCouponsModule]

/** In this order: what a later module registers takes the place of an earlier one's. */
export const moduleList = (edition: 'brand' | 'platform') => (edition === 'brand' ? [...platform, ...brand] : platform)

/** Finds the view of a route or a sheet. A later module's takes the place of an earlier one's. */
export function viewFinder(modules: readonly Module[]): Views {
  const pages = new Map(modules.flatMap((module) => module.pages ?? []).map(({ route, load }) => [route.name, load]))
  const sheets = new Map(modules.flatMap((module) => module.sheets ?? []).map(({ sheet, load }) => [sheet.path, load]))
  return {
    screen: async ({ name }) => pages.get(name)?.() ?? (await import('./MissingScreen')).missingScreen(name),
    sheet: async ({ name, path }) => sheets.get(path)?.() ?? (await import('./MissingScreen')).missingSheet(name),
  }
}
