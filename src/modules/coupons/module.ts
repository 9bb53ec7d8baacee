import type { Module } from '../../core/module'
import { ExtCouponDatabaseModel } from './coupon'
import { CouponRepository } from './couponRepository'

export const couponsModule: Module = {
  name: 'coupons',
  services: (services) => services.lazy(CouponRepository, () => new CouponRepository()),
  models: [ExtCouponDatabaseModel],
}
