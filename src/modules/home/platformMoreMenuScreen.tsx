import { moreMenuScreen } from './MoreMenuScreen'
import { refreshStatus, StatusHeader } from './StatusHeader'

export const MoreMenuScreen = moreMenuScreen({ Top: () => <StatusHeader place="more" />, refresh: refreshStatus })
