import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { logger } from '../core/device/logger'
import { quietMoment } from '../core/files/quietMoment'
import { NavigationService } from '../core/navigation/navigationService'
import { services } from '../core/services'
import { keepFocus } from '../core/ui/screens/keepFocus'
import { leaveLastScreen } from '../core/ui/screens/lastScreen'
import { restAfterTap } from '../core/ui/screens/restAfterTap'
import { stayAboveKeyboard } from '../core/ui/screens/stayAboveKeyboard'
import { keepLastHome, takeOverFromLastHome } from './lastHome'
import { RootView } from './RootView'
import { StartupFailed } from './StartupFailed'
import { prepareFurtherScreens, type Startup, startupSteps } from './startup'

const log = logger('StartupScreenModel')

/** Takes all steps of the start, and shows the first screen, or why there is none. */
export async function start(container: HTMLElement, steps = startupSteps) {
  const root = createRoot(container)
  const startup = {} as Startup
  let failed = false
  startup.fail = (error) => {
    failed = true
    console.error(error)
    startup.trace?.then((trace) => trace.stop(error))
    root.render(<StartupFailed error={error} />)
    leaveLastScreen(container)
    // The browser may have kept those of the version before: the next try has them as they are now.
    fetch('/settings.js', { cache: 'reload' }).catch(() => undefined)
    // For those who have to mend it: that tells them of it.
    log.severe('App startup failed:', error)
  }
  try {
    restAfterTap(document)
    keepFocus(document)
    stayAboveKeyboard(window)
    for (const { name, run } of steps) {
      performance.mark(name)
      await run(startup)
    }
    performance.mark('started')
    // What runs beside the steps can have failed meanwhile.
    if (failed) return
    // At once, not when React's scheduler comes to it.
    flushSync(() => root.render(<RootView navigation={services.get(NavigationService)} />))
    takeOverFromLastHome(container)
    keepLastHome(container)
    await quietMoment()
    prepareFurtherScreens()
  } catch (error) {
    startup.fail(error)
  }
}
