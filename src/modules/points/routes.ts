import { route } from '../../core/navigation/route'

export const points = route('points')
export const pointsOperation = route<{ operationType: string }>('pointsOperation')
