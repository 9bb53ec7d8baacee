/*
 * Describes an order on its way out and its answer on the way back. `redemptionBody` turns a
 * RedemptionRequest into the body to send, passing the order, each of its lines and the address
 * through `given`, so that what is empty is left out at every level. RedemptionResult is what is
 * read from the answer.
 */
import { double, list, long, optional, text } from '../../../core/database/fields'
import { defineModel } from '../../../core/database/model'
import type { Address } from '../../../core/format/address'
import { isDivided, priceOf } from '../../../core/format/pricePlan'
import type { BasketLine } from './basket'

class RedemptionPointType extends defineModel('RedemptionPointType', () => ({
  pointType: optional(text()),
  pointTypeName: optional(text()),
  points: optional(long()),
})) {}

/** What an order costs, or would cost. Only this is read: an order that has been placed must not end in an error. */
export class RedemptionResult extends defineModel('RedemptionResult', () => ({
  transactionId: optional(long()),
  orderId: optional(long()),
  message: optional(text()),
  points: optional(long()),
  moneyAmount: optional(double()),
  moneyDiscount: optional(double()),
  bonusPoints: optional(long()),
  pointTypes: optional(list(RedemptionPointType)),
  bonusPointTypes: optional(list(RedemptionPointType)),
})) {}

export interface DeliveryAddress extends Address {
  country?: string | null
  region?: string | null
}

export interface RedemptionRequest {
  lines: readonly BasketLine[]
  /** By their numbers. */
  coupons?: readonly string[]
  deliveryAddress?: DeliveryAddress | null
  /** PD: points alone. CC: money is due as well. */
  paymentMethod?: 'PD' | 'CC'
  comment?: string | null
}

/**
 * Only null, undefined and '' go: 0, false and an empty list are sent.
 */
const given = (values: Readonly<Record<string, unknown>>) =>
  Object.fromEntries(
    Object.entries(values).filter(([, value]) => value !== null && value !== undefined && value !== ''),
  )

/**
 * What isn't taken apart here goes out under its own name, so a field added to RedemptionRequest
 * lands in the body too. Points are named only where the plan is divided; otherwise they are
 * undefined and `given` drops them.
 */
export const redemptionBody = ({ lines, deliveryAddress, ...order }: RedemptionRequest) =>
  given({
    ...order,
    rewards: lines.map(({ plan, item: { pricePlanCode, quantity, points } }) =>
      given({
        pricePlanCode,
        quantity,
        points: isDivided(plan) ? priceOf(plan, { points, quantity }).points : undefined,
      }),
    ),
    deliveryAddress: deliveryAddress && addressBody(deliveryAddress),
  })

/**
 * A missing half leaves no stray space, and with both missing the name is '' and is dropped. A
 * further field of the address goes out only once it is listed here.
 */
const addressBody = ({ firstName, lastName, ...address }: DeliveryAddress) =>
  given({
    name: [firstName, lastName].filter(Boolean).join(' '),
    country: address.country,
    region: address.region,
    city: address.city,
    street: address.street,
    house: address.house,
    apartmentNumber: address.apartmentNumber,
    postalCode: address.postalCode,
  })
