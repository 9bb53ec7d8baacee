import { logger } from '../core/device/logger'
import { quietMoment } from '../core/files/quietMoment'
import { NavigationService } from '../core/navigation/navigationService'
import { services } from '../core/services'
import { VyrAuthorizationService } from '../core/session'
import {
  findTapped,
  isLastScreenShown,
  keepLastScreen,
  leaveLastScreen,
  scrollAlong,
} from '../core/ui/screens/lastScreen'
import { forgetLastScreen } from '../core/ui/screens/showLastScreen'
import { UserSessionService } from '../modules/authorization/userSessionService'

const log = logger('LastHome')
const longest = 3000
const untilRest = 1000

/** Home as it was last stands in place of the app until its own first page does. */
export function takeOverFromLastHome(app: Element) {
  if (!isLastScreenShown()) return
  const start = performance.now()
  const look = () => {
    scrollAlong(app)
    const page = app.querySelector('[data-state=top]')
    if ((page && (findTapped(app) || !isArriving(page))) || performance.now() - start > longest) leaveLastScreen(app)
    else requestAnimationFrame(look)
  }
  look()
}

/** Keeps a member's home for the next start, whenever it has come to rest. */
export function keepLastHome(app: Element) {
  const navigation = services.get(NavigationService)
  const users = services.get(UserSessionService)
  const isHome = () =>
    users.memberSessionActive && navigation.layers().length === 1 && !navigation.layers()[0]!.isDeeper()
  const keep = async () => {
    await quietMoment()
    const page = app.querySelector('[data-state=top]')
    if (page && isHome() && !isArriving(page)) await keepLastScreen(page, isHome)
  }
  services.get(VyrAuthorizationService).changes.subscribe((authorized) => authorized || forgetLastScreen())
  let timer: ReturnType<typeof setTimeout>
  const changes = new MutationObserver(() => {
    clearTimeout(timer)
    timer = setTimeout(() => keep().catch((error) => log.warning(`Home isn't kept: ${error}`)), untilRest)
  })
  changes.observe(app, { subtree: true, childList: true, characterData: true })
}

/** Something that the member would see is still a skeleton. */
const isArriving = (page: Element) =>
  [...page.querySelectorAll('[data-bone]')].some((bone) => {
    const { top, bottom } = bone.getBoundingClientRect()
    return top < innerHeight && bottom > 0
  })
