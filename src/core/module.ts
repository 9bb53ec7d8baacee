import type { ModelClass } from './database/model'
import type { Link, Redirect } from './navigation/link'
import type { PendingAction } from './navigation/pendingActions'
import type { Route, Sheet } from './navigation/route'
import type { Services } from './services'
import type { Screen } from './ui/screens/screen'
import type { SheetScreen } from './ui/screens/sheet'

/** What a feature contributes. Services and models load with the app, a screen or sheet when it first opens. */
export interface Module {
  name: string
  services?: (services: Services) => void
  models?: readonly ModelClass[]
  pages?: readonly Page[]
  sheets?: readonly SheetPage[]
  /** Tried in the order of the modules; the first that matches opens. */
  links?: readonly Link[]
  redirects?: readonly Redirect[]
  /** Resumed in the order of the modules, one at most. */
  pendingActions?: readonly PendingAction[]
}

export interface Page {
  route: Route<never>
  load: () => Promise<Screen<never, never>>
}

interface SheetPage {
  sheet: Sheet<never, unknown>
  load: () => Promise<SheetScreen<never, never>>
}

/** The screen of a route; both take the same arguments and give the same answer. */
export const page = <A, R>(route: Route<A, R>, load: () => Promise<Screen<A, R>>): Page => ({
  route,
  load: load as unknown as Page['load'],
})

/** The view of a sheet; both take the same arguments and give the same answer. */
export const sheetPage = <A, R>(sheet: Sheet<A, R>, load: () => Promise<SheetScreen<A, R>>): SheetPage => ({
  sheet,
  load: load as unknown as SheetPage['load'],
})
