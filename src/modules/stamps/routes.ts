import { route } from '../../core/navigation/route'

export const stampsList = route('stampsList')
export const stampDetails = route<{ code: string }>('stampDetails')
