import { map } from 'rxjs'
import { change } from '../../core/changes/change'
import { ApiClient } from '../../core/network/apiClient'
import { path } from '../../core/network/path'
import { itemResource, listResource } from '../../core/network/resource'
import { services } from '../../core/services'
import { ExtCouponDatabaseModel } from './coupon'
import { CouponsEdition } from './edition'

export class CouponRepository {
  static readonly standard = () => new CouponRepository(services.get(CouponsEdition).options)

  readonly hasActivation: boolean
  readonly #query: Record<string, string>
  readonly #list = listResource(ExtCouponDatabaseModel, () => ({
    client: 'platform',
    path: '/me/coupons',
    query: this.#query,
    member: true,
  }))
  readonly #one = itemResource(ExtCouponDatabaseModel, (id) => ({
    client: 'platform',
    path: path`/me/coupons/${id}`,
    member: true,
  }))

  constructor({ query = {}, hasActivation = false }: CouponsEdition['options'] = {}) {
    this.#query = { status: 'I', ...query }
    this.hasActivation = hasActivation
  }

  /** The coupons that can still be used, newest first. */
  watchCoupons() {
    return this.#list.watch().pipe(
      map((all) => {
        const now = new Date()
        return all
          .filter(({ status, expiryDate }) => status === 'I' && (!expiryDate || expiryDate > now))
          .toSorted((a, b) => b.couponId - a.couponId)
      }),
    )
  }

  watchCoupon(id: number) {
    return this.#one.watch(id)
  }

  refreshCoupons() {
    return this.#list.refresh()
  }

  /** After something that may have used one. Never fails. */
  rereadCoupons() {
    return this.#list.reread()
  }

  refreshCoupon(id: number) {
    return this.#one.refresh(id)
  }

  /** Or takes it back. */
  activateCoupon(id: number, active = true) {
    const address = active ? path`/me/coupons/${id}/activate` : path`/me/coupons/${id}/deactivate`
    return change({
      model: ExtCouponDatabaseModel,
      resource: this.#one,
      key: id,
      send: () => services.get(ApiClient).request({ client: 'platform', method: 'POST', path: address, member: true }),
      known: { active },
      isDone: (coupon) => (coupon.active === true) === active,
    })
  }
}
