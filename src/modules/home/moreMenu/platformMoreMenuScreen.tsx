import { refreshStatus, StatusHeader } from '../StatusHeader'
import { moreMenuScreen } from './MoreMenuScreen'

export const MoreMenuScreen = moreMenuScreen({ Top: () => <StatusHeader place="more" />, refresh: refreshStatus })
