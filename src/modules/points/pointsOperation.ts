import { double, list, long, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'

/** Each kind of operation by its letter, in the order in which they are offered. `name` is that of its texts. */
export const pointsOperations = {
  P: { name: 'purchase', path: '/me/purchases' },
  T: { name: 'transfer', path: '/me/transfers' },
  L: { name: 'prolongation', path: '/me/prolongations' },
  Q: { name: 'purchase_qualifying', path: '/me/qualifying-point-purchases' },
  R: { name: 'reinstatement', path: '/me/reinstatements' },
  C: { name: 'donation', path: '/me/point-donations' },
} as const
export type OperationType = keyof typeof pointsOperations

export interface PointsOperationRequest {
  /** Who gets the points: the owner of a charity's account, or a member by the number of his card. */
  targetCustomerId?: number
  targetIdentifierNo?: string
  packages: readonly {
    /** Of the price plan, which belongs to one package. */
    code: string
    quantity: number
    /** Where the member divides the price between points and money himself. */
    dynamicPoints?: number
  }[]
}

class PointTypeAmount extends defineModel('PointTypeAmount', () => ({
  pointType: optional(text()),
  pointTypeName: optional(text()),
  points: optional(long()),
})) {}

/** What an operation has come to, or would come to. */
export class PointsOperationResult extends defineModel('PointsOperationResult', () => ({
  transactionId: optional(long()),
  orderId: optional(long()),
  message: optional(text()),
  points: optional(long()),
  /** Still to be paid. */
  moneyAmount: optional(double()),
  pointTypes: optional(list(PointTypeAmount)),
})) {}
