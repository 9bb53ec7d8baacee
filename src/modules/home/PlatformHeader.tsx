import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { GuestStatusHeader } from './GuestStatusHeader'
import { StatusHeader } from './StatusHeader'

/** Tells a member where he stands, and invites a guest in. */
export const PlatformHeader = ({ place }: { place: 'home' | 'more' }) =>
  services.get(VyrAuthorizationService).isAuthorized ? (
    <StatusHeader place={place} />
  ) : (
    <GuestStatusHeader place={place} />
  )
