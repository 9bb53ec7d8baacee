import { of } from 'rxjs'
import { OfflineNotice } from '../../core/ui/screens/OfflineNotice'
import { defineSection } from '../menu/homeSection'

export const connectivitySection = defineSection<null>({ watch: () => of(null), body: OfflineNotice })
