import { filter, pairwise } from 'rxjs'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { UserSessionService } from '../authorization/userSessionService'
import { AppBadgeService } from './appBadgeService'
import { NotificationsService } from './notificationsService'

/** Messages and the icon's badge follow whoever uses the app. Nobody waits for them. */
export function startNotifications() {
  const notifications = services.get(NotificationsService)
  const badge = services.get(AppBadgeService)
  const users = services.get(UserSessionService)
  notifications.start()
  users.opened.subscribe(() => {
    notifications.handleInitialNotification()
    if (!users.memberSessionActive) return badge.stop()
    badge.follow()
    notifications
      .requestPermissions()
      .then(() => notifications.registerToken())
      .catch(() => undefined)
  })
  services
    .get(VyrAuthorizationService)
    .changes.pipe(
      pairwise(),
      filter(([before, now]) => before && !now),
    )
    .subscribe(() => notifications.resetOnLogout())
}
