import { route } from '../../core/navigation/route'

export const globalSearch = route('globalSearch')
