import { route } from '../../core/navigation/route'
import type { OperationType } from './pointsOperation'

export const points = route('points')
export const pointsOperation = route<{ type: OperationType }>('pointsOperation')
