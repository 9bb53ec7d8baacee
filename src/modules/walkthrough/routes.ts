import { route } from '../../core/navigation/route'

export const walkthrough = route<{ title?: string; message?: string } | void>('walkthrough')
