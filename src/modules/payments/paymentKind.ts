import type { Session } from 'onlinepayments-sdk-client-js'
import type { ComponentType, ReactNode } from 'react'
import { ToldException } from '../../core/errors'
import type { TextKey } from '../../core/translations/texts'
import type { PictureName } from '../../core/ui/pictures/Picture'
import type { PaymentMerchant } from './paymentMerchant'

export type Products = Awaited<ReturnType<Session['getBasicPaymentProducts']>>['basicPaymentProducts']

/** What the provider takes for one merchant. */
export interface Offer {
  merchant: PaymentMerchant
  countryCode: string
  products: Products
}

/** A wallet couldn't pay, so nothing is paid. */
export class WalletException extends ToldException {}

/** What is to be paid, in the currency's smallest unit. */
export interface Sum {
  amount: number
  currency: string
  /** What for, where the wallet is to say so. */
  label?: string
}

interface ButtonProps {
  onClick?: (event: never) => void
  name?: string
  view?: string
  /** Stands in its place until it is there. */
  children: ReactNode
}

/** One way to pay: all that tells it from the others. */
export interface PaymentKind {
  /** What it is called where the member adds it, and where he has it. */
  label: TextKey
  name: TextKey
  /** A wallet's sign. A card bears that of its network. */
  picture?: PictureName
  /** Of a wallet a member has one, without a number. */
  isWallet: boolean
  /** Whether this phone can have it. */
  isOffered: () => Promise<boolean>
  /** What the provider says of a wallet. */
  setUp?: (products: Products) => { networks: readonly string[] } | undefined
  /** The card networks that can be used with it here; null: it can't be used. */
  networksAt: (ask: () => Promise<Offer>) => Promise<readonly string[] | null>
  /** Opens its form. */
  add: (merchantId: string) => unknown
  /** Has the member confirm a sum, and gives the token that pays it, once; null: he thinks better of it. */
  confirm?: (offer: Offer, sum: Sum) => Promise<string | null>
  /** What its owner wants to stand wherever one pays so. */
  Button?: ComponentType<ButtonProps>
}
