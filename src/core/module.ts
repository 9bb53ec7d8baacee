import type { ModelClass } from './database/model'
import type { Route } from './navigation/route'
import type { Services } from './services'
import type { Screen } from './ui/screen'

/** What a feature contributes. Services and models load with the app, a screen when it first opens. */
export interface Module {
  name: string
  services?: (services: Services) => void
  models?: readonly ModelClass[]
  pages?: readonly Page[]
}

export interface Page {
  route: Route<never>
  load: () => Promise<Screen<never>>
}

/** The screen of a route; both take the same arguments. */
export const page = <A>(route: Route<A>, load: () => Promise<Screen<A>>): Page => ({ route, load })
