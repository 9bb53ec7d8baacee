import type { ComponentType } from 'react'
import { combineLatest, type Observable } from 'rxjs'
import { NetworkTimeoutException } from '../../core/errors'
import type { VyrBarcodeDisplayType } from '../../core/reference/parameters'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { t } from '../../core/translations/texts'
import { Bone } from '../../core/ui/Bone'
import { GuestActions } from '../../core/ui/screens/GuestActions'
import { StateView } from '../../core/ui/screens/StateView'
import { FreshScreenModel } from '../../core/ui/screens/screenModel'
import { type Close, defineSheet } from '../../core/ui/screens/sheet'

interface Edition<C> {
  texts: 'identifiers.list' | 'ext.identifiers.list'
  /** What the member can show at the till. */
  watchCards: () => Observable<readonly C[]>
  cards: ComponentType<{ cards: readonly C[]; type: VyrBarcodeDisplayType }>
  /** The way to a first card. */
  start?: ComponentType
}

class CardSheetModel<C> extends FreshScreenModel {
  readonly isGuest = !services.get(VyrAuthorizationService).isAuthorized
  cards: readonly C[] = []
  type: VyrBarcodeDisplayType = 'qr'
  readonly #watchCards: () => Observable<readonly C[]>

  constructor(watchCards: () => Observable<readonly C[]>) {
    super()
    this.#watchCards = watchCards
  }

  override load() {
    if (this.isGuest) return
    const all = combineLatest([this.#watchCards(), services.get(ParametersService).watch('CARD_BARCODE_TYPE')])
    // Nobody waits longer at the till without a word. What comes later still shows.
    const patience = setTimeout(() => this.busy && this.#tellDelay(), 5000)
    this.own(() => clearTimeout(patience))
    this.watch(all, ([cards, type]) => {
      this.error = null
      this.cards = cards
      this.type = type
    })
  }

  #tellDelay() {
    this.busy = false
    this.fail(new NetworkTimeoutException('The card is late'))
  }
}

/** The sheet behind the round button: the member's card, to be scanned at the till. */
export function cardSheet<C>({ texts, watchCards, cards: Cards, start: Start }: Edition<C>) {
  const body = ({ model: { isGuest, cards, type }, close }: { model: CardSheetModel<C>; close: Close<void> }) => {
    if (isGuest)
      return (
        <StateView data-key="identifiers_sheet_guest_widget" picture="core/empty_large" message={t(`${texts}.guest`)}>
          <GuestActions close={close} />
        </StateView>
      )
    if (!cards.length)
      return (
        <StateView data-key="identifiers_sheet_empty_widget" picture="core/empty_large" message={t(`${texts}.empty`)}>
          {Start && <Start />}
        </StateView>
      )
    return <Cards cards={cards} type={type} />
  }
  return defineSheet({
    model: () => new CardSheetModel(watchCards),
    title: () => t(`${texts}.title`),
    closable: true,
    loading: () => <Bone height={334} />,
    body,
  })
}
