import { route } from '../../core/navigation/route'

export const invitationsList = route('invitationsList')
export const invitationAdd = route('invitationAdd')
export const invitationDetails = route<{ invitationId: number }>('invitationDetails')
export const referFriend = route('referFriend')
