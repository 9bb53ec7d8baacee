import { route } from '../../core/navigation/route'

export const messagesList = route('messagesList')
export const messageDetails = route<{ messageId: number }>('messageDetails')
