import type { Session } from 'onlinepayments-sdk-client-js'
import { firstValueFrom } from 'rxjs'
import { logger } from '../../../core/device/logger'
import { NoDataError } from '../../../core/errors'
import { CountriesRepository, type VyrCountryDatabaseModel } from '../../../core/reference/countries'
import { alpha2Of } from '../../../core/reference/countryCode'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Field, SecretField } from '../../../core/ui/fields/field'
import { FieldValidator } from '../../../core/ui/fields/fieldValidator'
import { Form } from '../../../core/ui/fields/form'
import { FormValidators } from '../../../core/ui/fields/formValidators'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import type { Close } from '../../../core/ui/screens/sheet'
import { endAdd } from '../addPaymentMethod'
import { cardNetworks } from '../card'
import { getDeviceInfo } from '../deviceInfo'
import { edition } from '../edition'
import { type PaymentMethodAddRequest, PaymentsRepository } from '../paymentsRepository'
import { type ProviderSession, WorldlineService, WorldlineServiceError } from './worldlineService'

type Product = Awaited<ReturnType<Session['getPaymentProduct']>>

const log = logger('CardForm')
const required = () => new Field('', services.get(FormValidators).required())

/**
 * What the member types of his card stays here: nobody but the provider can read what leaves this form, and nothing of it
 * outlives the sheet.
 */
export class CardFormModel extends VyrScreenModel {
  /** By the provider's own names. */
  readonly card = {
    cardNumber: new Field('', this.#wants('cardNumber')),
    expiryDate: new Field('', this.#wants('expiryDate')),
    cvv: new SecretField('', this.#wants('cvv')),
    cardholderName: new Field('', this.#wants('cardholderName')),
  }
  readonly country = new Field<VyrCountryDatabaseModel | null>(null, services.get(FormValidators).required())
  readonly address = { city: required(), street: required(), houseNumber: required(), postalCode: required() }
  readonly asksAddress = edition().asksAll
  /** Where the address isn't asked for: the new card becomes the usual one. */
  readonly isDefault = new Field(false)
  readonly form = new Form(() => this.#add())
  /** What the provider knows of cards that begin like this one; null until enough is typed. */
  product: Product | null = null

  #opened!: ProviderSession
  /** The first digits that were last asked for. */
  #asked = ''
  #isRefused = false
  /** The provider knows the card, but doesn't take it here. */
  #isBarred = false
  /** Why nobody knows what card it is. */
  #missed: unknown = null
  readonly #merchantId: string
  readonly #close: Close<void>

  constructor({ merchantId }: { merchantId: string }, close: Close<void>) {
    super()
    this.#merchantId = merchantId
    this.#close = close
  }

  /** The provider says what he must have, once he knows the card. */
  #wants(name: string) {
    const optional = () =>
      !this.asksAddress && !!this.product && !this.product.paymentProductFieldById[name]?.dataRestrictions.isRequired
    return new FieldValidator([], { optional })
  }

  override async load() {
    const worldline = services.get(WorldlineService)
    this.#opened = await worldline.openSession(this.#merchantId)
    const products = await worldline.products(this.#opened)
    if (!products.some(({ paymentMethod, allowsTokenization }) => paymentMethod === 'card' && allowsTokenization))
      throw new NoDataError('No card can be added here')
    this.country.value = await firstValueFrom(services.get(CountriesRepository).watchDefaultCountry())
    this.own(this.card.cardNumber.subscribe(() => this.#recognize()))
  }

  /** How the digits are grouped on such a card: "{{9999}} {{9999}}" → "0000 0000" */
  maskOf(name: keyof CardFormModel['card'], usual: string) {
    const mask = this.product?.paymentProductFieldById[name]?.displayHints?.mask
    return mask ? mask.replace(/[{}]/g, '').replaceAll('9', '0') : usual
  }

  hintOf(name: keyof CardFormModel['card']) {
    return this.product?.paymentProductFieldById[name]?.displayHints?.placeholderLabel
  }

  get #digits() {
    return this.card.cardNumber.value.replaceAll(' ', '')
  }

  /** The first digits tell the brand. */
  async #recognize() {
    const begin = this.#digits.length < 6 ? '' : this.#digits.slice(0, 8)
    if (begin === this.#asked) {
      // The next digit has taken the word about it away.
      if (this.#isRefused && !this.card.cardNumber.message) this.#refuse()
      return
    }
    this.#asked = begin
    const product = begin ? await this.#productOf(begin) : null
    if (begin !== this.#asked || this.isDisposed) return
    this.product = product
    this.#isRefused = !!product && !this.#isTaken(product)
    if (this.#isRefused) this.#refuse()
    this.changed()
  }

  async #productOf(begin: string): Promise<Product | null> {
    const { session, context } = this.#opened
    this.#missed = null
    try {
      const { paymentProductId, status } = await session.getIinDetails(begin, context)
      this.#isBarred = status !== 'SUPPORTED'
      return paymentProductId ? await session.getPaymentProduct(paymentProductId, context) : null
    } catch (error) {
      log.info(`Worldline card check error: ${error}`)
      // The provider has answered that it knows no such card, or hasn't answered.
      const { status = 0 } = (error as { response?: { status?: number } }).response ?? {}
      this.#missed = status >= 400 && status < 500 ? null : error
      return null
    }
  }

  /** The merchant takes cards of this brand. */
  #isTaken({ id }: Product) {
    return (
      !this.#isBarred && !!this.#opened.merchant.supportedNetwork?.some((code) => cardNetworks[code]?.product === id)
    )
  }

  #refuse() {
    const issuer = this.product?.displayHintsList[0]?.label
    const why = issuer
      ? t('ext.worldline.card.add.issuer_not_supported', { issuer })
      : t('ext.worldline.card.add.not_supported')
    this.card.cardNumber.refuse(this.asksAddress ? why : t('worldline.card.add.not_supported'))
  }

  async #add() {
    if (!this.product) await this.#recognizeAgain()
    const { product } = this
    if (this.#missed) return this.act(() => Promise.reject(new WorldlineServiceError(this.#missed)))
    if (!product || !this.#isTaken(product)) {
      this.#refuse()
      return this.form.refused()
    }
    const wrong = this.#wrongFields(product)
    for (const name of wrong) this.card[name].refuse(t('core.validation.general'))
    if (wrong.length) return this.form.refused()
    await this.act(async () => {
      const request = await this.#request(await this.#encrypt(product))
      const added = await services.get(PaymentsRepository).addPaymentMethod(request)
      this.#close()
      endAdd(added)
    })
  }

  /** The network was missing while he typed. */
  #recognizeAgain() {
    this.#asked = ''
    return this.#recognize()
  }

  /** The provider's own rules: whether the number can be right, and the card still good. */
  #wrongFields({ paymentProductFieldById: fields }: Product) {
    const names = Object.keys(this.card) as (keyof CardFormModel['card'])[]
    return names.filter((name) => {
      const field = fields[name]
      const { value } = this.card[name]
      // Without a value a field tells what was wrong before.
      return field && value && field.getErrorCodes(field.removeMask(value)).length > 0
    })
  }

  async #encrypt(product: Product) {
    const { PaymentRequest } = await import('onlinepayments-sdk-client-js')
    // The ring shows first: on an old phone this takes a while.
    await new Promise((resolve) => setTimeout(resolve, 50))
    const request = new PaymentRequest()
    request.setPaymentProduct(product)
    for (const [name, { value }] of Object.entries(this.card)) if (value) request.setValue(name, value)
    try {
      return await this.#opened.session.getEncryptor().encrypt(request)
    } catch (error) {
      throw new WorldlineServiceError(error)
    }
  }

  async #request(providerMethodId: string): Promise<PaymentMethodAddRequest> {
    const { city, street, houseNumber, postalCode } = this.address
    const country = this.country.value?.code
    return {
      type: 'CARD',
      merchantId: this.#merchantId,
      providerMethodId,
      paymentMethodAddType: 'SDK',
      currency: this.#opened.context.amountOfMoney.currencyCode,
      deviceInfo: await getDeviceInfo(),
      setAsDefault: this.isDefault.value,
      ...(this.asksAddress && {
        billingAddress: {
          city: city.value,
          countryCode: country && (alpha2Of(country) ?? country),
          houseNumber: houseNumber.value,
          street: street.value,
          zip: postalCode.value,
        },
      }),
    }
  }

  /** A lost answer: the list under the sheet tells whether the card is there. */
  protected override leadAway() {
    this.#close()
  }
}
