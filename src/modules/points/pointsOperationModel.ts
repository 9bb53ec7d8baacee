import { repetitionOf } from '../../core/changes/spend'
import { showErrorDialog, showSuccessSheet } from '../../core/dialogs/dialogs'
import { formatPrice, type PricePart } from '../../core/format/price'
import { NavigationService } from '../../core/navigation/navigationService'
import type { VyrCharityOrganizationDatabaseModel } from '../../core/reference/charityOrganizations'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Field } from '../../core/ui/fields/field'
import { Form } from '../../core/ui/fields/form'
import { FormValidators } from '../../core/ui/fields/formValidators'
import { showSnackbar } from '../../core/ui/screens/snackbar'
import { StepsScreenModel } from '../../core/ui/screens/stepsScreenModel'
import { agree } from '../payments/agree'
import { payFor } from '../payments/pay'
import { PaymentChoice } from '../payments/paymentChoice'
import { paymentCharge } from '../payments/routes'
import type { PointsBalance } from './balance'
import type { PointsOperationPackage } from './operationPackage'
import { type Choice, requestedPackages, selectionOf, totalsOf } from './packageSelection'
import {
  type OperationType,
  type PointsOperationRequest,
  type PointsOperationResult,
  pointsOperations,
} from './pointsOperation'
import { PointsOperationsRepository } from './pointsOperationsRepository'
import { PointsRepository } from './pointsRepository'

/** Which packages, how each is paid for, and whether all is right. */
type Step = 'points' | 'price_plan' | 'summary'

export class PointsOperationScreenModel extends StepsScreenModel<Step> {
  readonly type: OperationType
  readonly name: (typeof pointsOperations)[OperationType]['name']
  balance: PointsBalance | null = null
  /** What the operation would come to, as soon as the back end has said so. */
  outcome: PointsOperationResult | null = null
  simulating = false
  /** Why the back end refuses what is chosen. */
  refusal: unknown = null

  /** Who gets the points: a member by the number of his card, or a charity. */
  readonly recipient = new Field('', services.get(FormValidators).required())
  readonly charity = new Field<VyrCharityOrganizationDatabaseModel | null>(
    null,
    services.get(FormValidators).required(),
  )
  readonly payment = new PaymentChoice(this, () => this.isLast && this.needsMoney)
  readonly form = new Form(() => this.forward())

  #packages: readonly PointsOperationPackage[] = []
  readonly #choices = new Map<string, Choice>()
  #simulation = new AbortController()
  #isBooked = false

  constructor({ type }: { type: OperationType }) {
    super(['points', 'price_plan', 'summary'])
    this.type = type
    this.name = pointsOperations[type].name
  }

  override get analyticsItem() {
    return { type: 'Points operations', value: this.type }
  }

  get hasRecipient() {
    return this.type === 'T' || this.type === 'C'
  }

  get selections() {
    return this.#packages.map((offer) => selectionOf(offer, this.#choices.get(offer.code)))
  }

  get taken() {
    return this.selections.filter(({ quantity }) => quantity > 0)
  }

  /** What it comes to. */
  get price(): readonly PricePart[] {
    const { points, pointTypes, moneyAmount } = this.outcome ?? {}
    return [
      { points: points ?? 0 },
      ...(pointTypes ?? []).map((part) => ({ ...part, points: part.points ?? 0 })),
      { money: moneyAmount ?? 0 },
    ]
  }

  get needsMoney() {
    return (this.outcome?.moneyAmount ?? 0) > 0 || this.taken.some(({ option }) => (option?.money ?? 0) > 0)
  }

  get canGoOn() {
    if (!this.taken.length) return false
    if (this.isFirst && this.hasRecipient) return this.form.valid()
    return !this.isLast || (!!this.outcome && this.canPay)
  }

  /** The chosen method can pay here, or nothing is to be paid. */
  get canPay() {
    return !this.needsMoney || this.payment.isReady
  }

  override load() {
    const points = services.get(PointsRepository)
    this.watch(points.watchBalance(), (balance) => {
      this.balance = balance
    })
    this.watch(services.get(PointsOperationsRepository).watchPackages(), (packages) => {
      this.#packages = packages.filter(({ operationType }) => operationType === this.type)
    })
    this.watch(this.payment.watch(), () => undefined)
    services.get(NavigationService).prepare(paymentCharge)
    this.own(() => this.#simulation.abort())
  }

  override async refresh() {
    const points = services.get(PointsRepository)
    await Promise.all([points.refreshBalance(), services.get(PointsOperationsRepository).refreshPackages()])
  }

  /** It may cost something else by now. */
  override onResumedShown() {
    if (!this.actionInProgress && !this.#isBooked) this.simulate()
  }

  /** `settled`: the member has let go, and wants to know what it comes to. */
  choose(code: string, changes: Partial<Choice>, { settled = true } = {}) {
    const choice = this.#choices.get(code) ?? { quantity: 0 }
    this.#choices.set(code, { ...choice, ...changes, points: { ...choice.points, ...changes.points } })
    if (settled) this.simulate()
    else this.changed()
  }

  next() {
    if (this.#isBooked) return
    if (!this.taken.length) return this.#askForPackage()
    if (this.isFirst && this.hasRecipient) return this.form.submit()
    if (!this.isLast) return this.forward()
    if (this.outcome) return this.#book()
  }

  #askForPackage() {
    const title = t('points.operations.package.title')
    return showSnackbar(t(`points.operations.${this.name}.package_info`), { title })
  }

  /** Asks what the choice comes to. The newest one counts: what was asked before is no longer of interest. */
  async simulate() {
    this.#simulation.abort()
    this.#simulation = new AbortController()
    const { signal } = this.#simulation
    this.outcome = null
    this.refusal = null
    this.simulating = !this.isFirst && this.taken.length > 0
    this.changed()
    if (!this.simulating) return
    try {
      const outcome = await services
        .get(PointsOperationsRepository)
        .simulateOperation(this.type, this.#request(), signal)
      if (!signal.aborted) this.outcome = outcome
    } catch (error) {
      if (!signal.aborted) this.refusal = error
    }
    if (signal.aborted) return
    this.simulating = false
    this.changed()
  }

  protected override show(step: Step) {
    super.show(step)
    this.simulate()
  }

  #request(): PointsOperationRequest {
    return {
      targetCustomerId: this.charity.value?.ownerCustomerId ?? undefined,
      targetIdentifierNo: this.recipient.value || undefined,
      packages: requestedPackages(this.taken),
    }
  }

  async #book() {
    const successMessage = this.#successMessage()
    let agreed: readonly PricePart[] | null = null
    let booked: PointsOperationResult | undefined
    let repetition: unknown
    await this.act(async () => {
      agreed = await agree(this.price, () => this.#priceNow())
      if (!agreed || (this.needsMoney && !(await this.payment.confirm()))) return
      booked = await services
        .get(PointsOperationsRepository)
        .submitOperation(this.type, this.#request(), this.outcome?.points ?? 0)
      repetition = await repetitionOf(booked)
    })
    // It is refused, such as for want of points, or costs more: what he saw was old.
    if (!booked) return this.refresh().catch(() => undefined)
    // From here on nothing may lead back to this button.
    this.#isBooked = true
    const method = this.payment.field.value
    const paid = await payFor({
      transactionName: 'POINTS_OPERATION',
      ...booked,
      agreed: agreed!,
      method,
      successMessage,
    })
    await services.get(NavigationService).openFirst()
    if (!paid) return
    if (repetition) return showErrorDialog(repetition)
    showSuccessSheet(successMessage, { title: t('points.operations.success'), source: this.analyticsItem })
  }

  async #priceNow() {
    this.simulate()
    await this.until(() => !this.simulating)
    return this.outcome && this.price
  }

  #successMessage() {
    const receiver = this.charity.value?.charityName ?? this.recipient.value
    return t(`points.operations.${this.name}.success_message`, { points: formatPrice(totalsOf(this.taken)), receiver })
  }
}
