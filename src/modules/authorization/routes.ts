import { route } from '../../core/navigation/route'

export const authorization = route('authorization')
