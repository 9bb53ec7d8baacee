import type { Examples } from '../../gallery/examples'
import { ProgressBar } from './ProgressBar'

export default { ProgressBar: <ProgressBar ratio={0.7} label="Profil" /> } satisfies Examples
