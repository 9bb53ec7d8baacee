import type { Examples } from '../../gallery/examples'
import { AppVersionView } from './AppVersionView'

export default { AppVersionView: <AppVersionView /> } satisfies Examples
