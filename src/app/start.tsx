import { createRoot } from 'react-dom/client'
import { NavigationService } from '../core/navigation/navigationService'
import { services } from '../core/services'
import { restAfterTap } from '../core/ui/restAfterTap'
import { followTextSize } from '../core/ui/textSize'
import { RootView } from './RootView'
import { StartupFailed } from './StartupFailed'
import { prepareFurtherScreens, type Startup, startupSteps } from './startup'

/** Takes all steps of the start, and shows the first screen, or why there is none. */
export async function start(container: HTMLElement, steps = startupSteps) {
  const root = createRoot(container)
  const startup = {} as Startup
  startup.fail = (error) => {
    console.error(error)
    startup.trace?.then((trace) => trace.stop(error))
    root.render(<StartupFailed error={error} />)
  }
  try {
    restAfterTap(document)
    followTextSize(document)
    for (const { run } of steps) await run(startup)
    root.render(<RootView navigation={services.get(NavigationService)} />)
    prepareFurtherScreens()
  } catch (error) {
    startup.fail(error)
  }
}
