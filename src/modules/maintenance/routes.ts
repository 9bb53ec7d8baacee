import { route } from '../../core/navigation/route'

export const maintenance = route('maintenance', { transition: 'none', first: true })
