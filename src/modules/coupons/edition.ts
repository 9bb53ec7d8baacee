interface Options {
  /** Narrows what the back end lists. */
  query?: Record<string, string>
  /** Whether a member activates a coupon before he uses it. */
  hasActivation?: boolean
}

/** What the editions' coupons differ in. */
export class CouponsEdition {
  static readonly standard = () => new CouponsEdition()

  constructor(readonly options: Options = {}) {}
}
