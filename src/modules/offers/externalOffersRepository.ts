import { distinctUntilChanged, firstValueFrom, map, type Observable, of, switchMap } from 'rxjs'
import { change } from '../../core/changes/change'
import { PartnerCardConfig } from '../../core/configuration'
import { and, evaluate, isNullOrGreaterThan, isNullOrLessThan } from '../../core/database/query'
import { LauncherService } from '../../core/device/launcher'
import { ApiClient } from '../../core/network/apiClient'
import { know, listResource } from '../../core/network/resource'
import { services } from '../../core/services'
import { CustomerService } from '../customer/customerService'
import { PointsRepository } from '../points/pointsRepository'
import { ExternalOffer } from './externalOffer'

type Choice = Pick<ExternalOffer, 'code' | 'treatmentCode' | 'optInType' | 'offerUrl'>

const offersPath = () => services.get(PartnerCardConfig).offersPath

export class ExternalOffersRepository {
  static readonly standard = () => new ExternalOffersRepository()

  readonly #offers = listResource(ExternalOffer, () => ({
    client: 'gateway',
    path: offersPath(),
    member: true,
  }))

  /** Those that are valid now, the best first, and equals in the order of this text. They are for members with a card. */
  watchOffers(text: 'description' | 'offerMsg2' = 'description') {
    return this.#watchCard().pipe(switchMap((hasCard) => (hasCard ? this.#watchValid(text) : of([]))))
  }

  #watchCard() {
    return services
      .get(CustomerService)
      .watchCustomer()
      .pipe(
        map((customer) => !!customer?.identifierNumber),
        distinctUntilChanged(),
      )
  }

  #watchAll(): Observable<readonly ExternalOffer[]> {
    return offersPath() ? this.#offers.watch() : of([])
  }

  #watchValid(text: 'description' | 'offerMsg2') {
    return this.#watchAll().pipe(
      map((all) => {
        const now = new Date()
        return evaluate(ExternalOffer, all, {
          filter: and(isNullOrLessThan('startDate', now), isNullOrGreaterThan('endDate', now)),
          sort: [
            ['rank', 'asc'],
            [text, 'asc'],
          ],
        })
      }),
    )
  }

  /** null: it is no longer offered. */
  watchOffer(offerCode: string) {
    return this.#watchAll().pipe(map((all) => all.find(({ code }) => code === offerCode) ?? null))
  }

  async refreshOffers() {
    if (offersPath() && (await firstValueFrom(this.#watchCard()))) await this.#offers.refresh()
  }

  /** What an offer's button does: takes it up with the partner, opens its page, or both. */
  async optIn({ code, treatmentCode, optInType, offerUrl }: Choice) {
    const takesUp = optInType === 'OPT-IN' || optInType === 'OPT-IN AND VISIT WEBSITE'
    const visits = optInType === 'VISIT WEBSITE' || optInType === 'OPT-IN AND VISIT WEBSITE'
    if (takesUp)
      await change({
        model: ExternalOffer,
        resource: {
          watch: (key) => this.watchOffer(key),
          reread: async (key, known) => {
            if (known) await know(ExternalOffer, key, known)
            await this.#offers.reread()
          },
        },
        key: code,
        send: () =>
          services.get(ApiClient).request({
            client: 'gateway',
            method: 'POST',
            path: '/app-zurize/ActivateOffers/activate-offers',
            query: { offerNumbertreatmentCode: `${code}-${treatmentCode}` },
            member: true,
          }),
        known: { optedIn: true },
        isDone: ({ optedIn }) => optedIn === true,
      })
    if (visits && offerUrl && (await services.get(LauncherService).launchUrl(offerUrl, { tryDeepLinkFirst: false }))) {
      // What the member does there takes the partner a moment.
      await new Promise((resolve) => setTimeout(resolve, 3000))
      await this.#offers.reread()
    } else if (!takesUp) return
    services.get(CustomerService).rereadCustomer()
    services.get(PointsRepository).rereadBalance()
  }
}
