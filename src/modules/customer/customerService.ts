import { catchError, combineLatest, firstValueFrom, map, of, switchMap } from 'rxjs'
import { change } from '../../core/changes/change'
import { DatabaseService } from '../../core/database/database'
import { ApiClient } from '../../core/network/apiClient'
import { MembersBackEnd } from '../../core/network/endpoints'
import { RecognitionSchemaRepository, VyrRecognitionSchemaDatabaseModel } from '../../core/reference/recognitionSchema'
import type { VyrRegistrationFormDatabaseModel } from '../../core/reference/registrationForms'
import { services } from '../../core/services'
import { forgetBiometrics } from '../authorization/forgetBiometrics'
import { runWithOtp } from '../authorization/oneTimeCode'
import { avatarResource } from './avatar'
import { Customer, CustomerAvatar } from './customer'
import { CustomerBackend } from './customerBackend'
import { CustomerRecord } from './customerRecord'
import { type ProfileCompletion, platformCompletion } from './profileCompletion'
import { currentTier, customerTiers, nextTierOf } from './tiers/tiers'

const database = () => services.get(DatabaseService)
const record = () => services.get(CustomerRecord)

/** The member as the app knows him, and every change to his data. */
export class CustomerService {
  /** Where the edition's words about the member's data stand. */
  readonly texts: 'customer' | 'ext.customer' = 'customer'
  /** A whole profile is one that has what the programme's form asks for. */
  readonly completesForm: boolean = true
  readonly #avatar = avatarResource()

  watchCustomer() {
    return record().watch()
  }

  /** Whoever is stored, without a look at the back end. */
  storedCustomer() {
    return record().stored()
  }

  /** Asks for the record of the member whose session is about to open: the next fetch takes it. */
  askAhead(authorization: string) {
    record().askAhead(authorization)
  }

  refreshCustomer() {
    return record().refresh()
  }

  /** After a change that went another way, such as a new card. Never fails. */
  rereadCustomer() {
    return record().reread()
  }

  /** A picture that can't be fetched is no error: the last one shows, or none. */
  watchAvatar() {
    return this.#avatar.watch().pipe(catchError(() => database().watchById(CustomerAvatar, 0)))
  }

  refreshAvatar() {
    return this.#avatar.refresh()
  }

  /** The tiers that the member holds in one scheme. */
  watchSchemaTiers(schemaCode: string) {
    return customerTiers.watch(schemaCode)
  }

  /** The programme's scheme with the tier that the member has in it, and the one that comes next. */
  watchTier() {
    return services
      .get(RecognitionSchemaRepository)
      .schema.watch()
      .pipe(
        switchMap((schema) => combineLatest([of(schema), schema ? this.watchSchemaTiers(schema.code) : of([])])),
        map(([schema, held]) => ({ schema, current: currentTier(held), next: nextTierOf(schema, held) })),
      )
  }

  refreshTier() {
    return fetchTier('refresh')
  }

  /** After something that may have changed it. Never fails. */
  rereadTier() {
    return fetchTier('reread')
  }

  /**
   * `extra` is whatever else counts as part of a complete profile, such as a payment method; `form` says which parts of the
   * address the programme wants.
   */
  profileCompletion(
    customer: Customer,
    extra: boolean,
    form?: VyrRegistrationFormDatabaseModel | null,
  ): ProfileCompletion {
    return platformCompletion(customer, extra, form)
  }

  /**
   * Makes a change that may need a one-time code. False: it did, and the member didn't give it. `mobile` gets the code when
   * it isn't the member's present number.
   */
  change(send: (backend: CustomerBackend) => Promise<unknown>, mobile?: string) {
    const recipient = async () => mobile ?? (await this.storedCustomer())?.address?.mobile ?? null
    return runWithOtp(() => send(services.get(CustomerBackend)), recipient, { channel: 'S' })
  }

  /** Whether the member had accepted terms that have changed since. */
  async termsHaveExpired() {
    const { client } = services.get(MembersBackEnd)
    const { data } = await services.get(ApiClient).request({ client, path: '/me', member: true })
    return (data as { expiredTermsAndConditions?: unknown }).expiredTermsAndConditions === true
  }

  /** The code that this may need goes to the new number; whoever gives his up gets it on the old one. */
  changeMobile(typed: string | null) {
    const mobile = typed && services.get(MembersBackEnd).phoneNumber(typed)
    return this.change((backend) => backend.changeMobile(mobile), mobile ?? undefined)
  }

  /** The member logs in with it. */
  changeEmail(email: string | null) {
    return this.change(async (backend) => {
      await backend.changeEmail(email)
      // What is kept behind his face or finger holds the old one.
      await forgetBiometrics()
    })
  }

  uploadAvatar(picture: Blob) {
    return this.#changeAvatar((backend) => backend.uploadAvatar(picture))
  }

  removeAvatar() {
    return this.#changeAvatar((backend) => backend.deleteAvatar())
  }

  /** When the answer is lost, another picture than before tells that it was changed. */
  async #changeAvatar(send: (backend: CustomerBackend) => Promise<unknown>) {
    const stored = () => database().watchById(CustomerAvatar, 0)
    const before = await firstValueFrom(stored())
    await change({
      model: CustomerAvatar,
      resource: { ...this.#avatar, watch: () => stored().pipe(map((now) => now ?? new CustomerAvatar())) },
      key: undefined,
      send: () => send(services.get(CustomerBackend)),
      isDone: ({ avatar }) => (avatar ?? null) !== (before?.avatar ?? null),
    })
  }

  /** The partner's account then opens this one too; `token` is what the partner's login page gave. */
  connectSocial(channel: string, token: string) {
    return this.change(async (backend) => {
      await backend.connectSocial(channel, token)
      await this.#noteSocialAccount(channel, true)
    })
  }

  disconnectSocial(channel: string) {
    return this.change(async (backend) => {
      await backend.disconnectSocial(channel)
      await this.#noteSocialAccount(channel, false)
    })
  }

  /** Not every answer of the back end tells which accounts are linked. */
  #noteSocialAccount(channel: string, linked: boolean) {
    return database().write([Customer], (tx) => {
      const customer = tx.all(Customer).get(0)
      if (!customer) return
      const others = (customer.socialsConnected ?? []).filter((one) => one !== channel)
      tx.put(Customer, [new Customer({ ...customer, socialsConnected: linked ? [...others, channel] : others })])
    })
  }
}

async function fetchTier(how: 'refresh' | 'reread') {
  await services.get(RecognitionSchemaRepository).schema[how]()
  const schema = await database().getById(VyrRecognitionSchemaDatabaseModel, 0)
  if (schema) await customerTiers[how](schema.code)
}
