import { route } from '../../core/navigation/route'

/** Answers true when the member has decided what may be tracked. */
export const tracking = route<void, boolean>('tracking', { first: true })
