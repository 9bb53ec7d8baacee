import type { ComponentType } from 'react'
import { firstValueFrom } from 'rxjs'
import type { AnalyticsItem } from '../../../core/analytics'
import { ApiNotFoundException, ApiValidationException } from '../../../core/errors'
import { RegistrationFormsRepository } from '../../../core/reference/registrationForms'
import { services } from '../../../core/services'
import { sideValue } from '../../../core/sideValue'
import { type TextFamily, type TextKey, t } from '../../../core/translations/texts'
import type { Field } from '../../../core/ui/fields/field'
import { Form } from '../../../core/ui/fields/form'
import { FormValidators } from '../../../core/ui/fields/formValidators'
import { FormSkeleton } from '../../../core/ui/screens/Skeletons'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import { type Close, defineSheet } from '../../../core/ui/screens/sheet'
import type { Customer } from '../customer'
import { CustomerService } from '../customerService'

// biome-ignore lint/suspicious/noExplicitAny: each field has a type of its own
type AnyField = Field<any>
type Fields = Readonly<Record<string, AnyField>>

/** What a sheet may need to begin with. */
export interface Source {
  validators: FormValidators
  customer: () => Promise<Customer>
  /** What the programme asks of a property, such as "birthDate"; `mandatory` holds where it says nothing. */
  rule: (
    property: string,
    mandatory?: boolean,
  ) => Promise<{ optional: boolean; editable: boolean; pattern: string | null }>
}

/** Sends something, and closes the sheet once it is done. */
type Run = (send: () => Promise<boolean>, done: () => unknown) => Promise<void>

export interface ChangeSheetBody<F, A = void, T = undefined> {
  fields: F
  args: A
  about: T
  /** For what the sheet offers beside the change itself. */
  run: Run
}

/** A sheet in which the member changes one thing of his profile, as data. */
interface ChangeSheet<F extends Fields, A, T> {
  /** What it has to know beside its fields, such as how the thing is called that it changes. */
  about?: (source: Source, args: A) => Promise<T>
  /** Begins the keys of its title and of the words beside that. */
  texts: TextFamily<'cancel'>
  /** A title that depends on what it is about; undefined: that isn't known yet. */
  title?: (about: T | undefined) => string
  doneLabel?: TextKey | ((about: T) => TextKey | undefined)
  /** Under this name analytics count the taps on "Done", and with it, or `doneView`, its key ends. */
  doneName?: string
  doneView?: string
  /** What its taps are about, where that isn't the sheet. */
  item?: (args: A, fields: Partial<F>) => AnalyticsItem
  /** Named as the back end names them in a refusal. */
  fields: (source: Source, about: T) => F | Promise<F>
  /** "Clear" empties it and sends that at once, where it may be empty. */
  clears?: (fields: F) => AnyField | undefined
  body: ComponentType<ChangeSheetBody<F, A, T>>
  /** Fetches anew what there is to choose from. */
  refresh?: () => Promise<unknown>
  /** Whether it was changed: a member who gives up the one-time code finds all as he typed it. */
  send: (fields: F, customers: CustomerService, about: T) => Promise<boolean>
  /** It is changed, and the sheet has gone. */
  done: (about: T, fields: F) => unknown
}

const source: Source = {
  get validators() {
    return services.get(FormValidators)
  },
  async customer() {
    const customer = await firstValueFrom(services.get(CustomerService).watchCustomer())
    if (!customer) throw new ApiNotFoundException('NOT_FOUND', null)
    return customer
  },
  async rule(property, mandatory = true) {
    const form = await firstValueFrom(sideValue(services.get(RegistrationFormsRepository).watchForm(), null))
    const rule = form?.field(property)
    return {
      optional: !(rule?.mandatory ?? mandatory),
      editable: rule?.editable !== false,
      pattern: rule?.pattern ?? null,
    }
  },
}

class ChangeSheetModel<F extends Fields, A, T> extends VyrScreenModel {
  fields = {} as F
  about: T | undefined
  readonly form = new Form(() => this.#change())
  readonly #sheet: ChangeSheet<F, A, T>
  readonly #args: A
  readonly #close: Close<void>

  constructor(sheet: ChangeSheet<F, A, T>, args: A, close: Close<void>) {
    super()
    this.#sheet = sheet
    this.#args = args
    this.#close = close
  }

  override async load() {
    // Nearly every sheet begins with these: they come beside what it is about.
    for (const known of [source.customer(), source.rule('')]) known.catch(() => undefined)
    this.about = await this.#sheet.about?.(source, this.#args)
    this.fields = await this.#sheet.fields(source, this.about as T)
  }

  override refresh = async () => void (await this.#sheet.refresh?.())

  override get canRefresh() {
    return !!this.#sheet.refresh
  }

  override get analyticsItem() {
    return this.#sheet.item?.(this.#args, this.fields)
  }

  get title() {
    const { texts, title } = this.#sheet
    return title ? title(this.about) : t(`${texts}.title` as TextKey)
  }

  get doneLabel() {
    const { doneLabel } = this.#sheet
    if (typeof doneLabel !== 'function') return doneLabel
    // Not before it is known what the sheet is about.
    return this.busy || this.error ? undefined : doneLabel(this.about as T)
  }

  get clear() {
    const field = this.#sheet.clears?.(this.fields)
    if (!field || (field.validator && !field.validator.optional)) return undefined
    return () => {
      field.value = null
      this.form.submit()
    }
  }

  /** It may be changed already: the sheet goes, what lies under it shows the truth. */
  protected override leadAway() {
    this.#close()
  }

  readonly run: Run = async (send, done) => {
    let changed = false
    await this.act(async () => {
      changed = await send()
    })
    if (!changed) return
    this.#close()
    await done()
  }

  async #change() {
    let blamed = false
    const { send, done } = this.#sheet
    await this.run(
      async () => {
        try {
          return await send(this.fields, services.get(CustomerService), this.about as T)
        } catch (error) {
          blamed = this.#blame(error)
          if (!blamed) throw error
          return false
        }
      },
      () => done(this.about as T, this.fields),
    )
    if (blamed) this.form.refused()
  }

  /** Whether the fields themselves now say all that was wrong. */
  #blame(error: unknown) {
    if (!(error instanceof ApiValidationException) || !error.violations.length) return false
    const blamed = error.violations.filter(({ path, message }) => {
      // Parts of the address come as "address.street".
      const name = path?.replace('address.', '') ?? ''
      const field = Object.hasOwn(this.fields, name) && this.fields[name]
      if (field) field.refuse(message ?? t('core.validation.general'))
      return field
    })
    return blamed.length === error.violations.length
  }
}

export const changeSheet = <F extends Fields, A = void, T = undefined>(sheet: ChangeSheet<F, A, T>) =>
  defineSheet<A, void, ChangeSheetModel<F, A, T>>({
    model: (args, close) => new ChangeSheetModel(sheet, args, close),
    title: (_, model) => model.title,
    form: ({ form }) => form,
    clear: ({ clear }) => clear,
    texts: sheet.texts,
    doneLabel: (model) => model.doneLabel,
    doneName: sheet.doneName,
    doneView: sheet.doneView,
    loading: () => <FormSkeleton fields={1} />,
    body: ({ model, args }) => (
      <sheet.body fields={model.fields} args={args} about={model.about as T} run={model.run} />
    ),
  })
