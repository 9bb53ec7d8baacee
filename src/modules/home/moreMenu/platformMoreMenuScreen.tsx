import { PlatformHeader } from '../PlatformHeader'
import { refreshStatus } from '../StatusHeader'
import { moreMenuScreen } from './MoreMenuScreen'

export const MoreMenuScreen = moreMenuScreen({
  Top: () => <PlatformHeader place="more" />,
  refresh: refreshStatus,
  showsDevice: true,
  hasArrows: true,
})
