import type { ComponentType } from 'react'
import { firstValueFrom } from 'rxjs'
import { ApiNotFoundException, ApiValidationException } from '../../core/network/errors'
import { RegistrationFormsRepository } from '../../core/reference/registrationForms'
import { services } from '../../core/services'
import { sideValue } from '../../core/sideValue'
import { type TextKey, t } from '../../core/translations/texts'
import type { Field } from '../../core/ui/fields/field'
import { Form } from '../../core/ui/fields/form'
import { FormValidators } from '../../core/ui/fields/formValidators'
import { FormSkeleton } from '../../core/ui/screens/Skeletons'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import { type Close, defineSheet } from '../../core/ui/screens/sheet'
import type { Customer } from './customer'
import { CustomerService } from './customerService'

// biome-ignore lint/suspicious/noExplicitAny: each field has a type of its own
type Fields = Readonly<Record<string, Field<any>>>

/** What the fields of a sheet may need to begin with. */
interface Source {
  validators: FormValidators
  customer: () => Promise<Customer>
  /** What the programme asks of a property, such as "birthDate". */
  rule: (property: string) => Promise<{ optional: boolean; pattern: string | null }>
}

/** A sheet in which the member changes one thing of his profile, as data. */
interface ChangeSheet<F extends Fields, A> {
  title: TextKey
  /** Under this name analytics count the taps on "Done", and with it, or `doneView`, its key ends. */
  doneName?: string
  doneView?: string
  /** Named as the back end names them in a refusal. */
  fields: (source: Source) => F | Promise<F>
  body: ComponentType<{ fields: F; args: A }>
  /** Whether it was changed: a member who gives up the one-time code finds all as he typed it. */
  send: (fields: F, customers: CustomerService) => Promise<boolean>
  /** It is changed, and the sheet has gone. */
  done: () => unknown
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
  async rule(property) {
    const form = await firstValueFrom(sideValue(services.get(RegistrationFormsRepository).watchForm(), null))
    const rule = form?.fields?.find((field) => field.property === property)
    return { optional: rule?.mandatory === false, pattern: rule?.pattern ?? null }
  },
}

class ChangeSheetModel<F extends Fields, A> extends VyrScreenModel {
  fields = {} as F
  readonly form = new Form(() => this.#change())
  readonly #sheet: ChangeSheet<F, A>
  readonly #close: Close<void>

  constructor(sheet: ChangeSheet<F, A>, close: Close<void>) {
    super()
    this.#sheet = sheet
    this.#close = close
  }

  override async load() {
    this.fields = await this.#sheet.fields(source)
  }

  /** It may be changed already: the sheet goes, what lies under it shows the truth. */
  protected override leadAway() {
    this.#close()
  }

  async #change() {
    let changed = false
    let blamed = false
    await this.act(async () => {
      try {
        changed = await this.#sheet.send(this.fields, services.get(CustomerService))
      } catch (error) {
        blamed = this.#blame(error)
        if (!blamed) throw error
      }
    })
    if (blamed) this.form.refused()
    if (!changed) return
    this.#close()
    await this.#sheet.done()
  }

  /** Whether the fields themselves now say all that was wrong. */
  #blame(error: unknown) {
    if (!(error instanceof ApiValidationException) || !error.violations.length) return false
    const blamed = error.violations.filter(({ path, message }) => {
      const field = path !== null && Object.hasOwn(this.fields, path) && this.fields[path]
      if (field) field.refuse(message ?? t('core.validation.general'))
      return field
    })
    return blamed.length === error.violations.length
  }
}

export const changeSheet = <F extends Fields, A = void>(sheet: ChangeSheet<F, A>) =>
  defineSheet<A, void, ChangeSheetModel<F, A>>({
    model: (_, close) => new ChangeSheetModel(sheet, close),
    title: () => t(sheet.title),
    form: ({ form }) => form,
    doneName: sheet.doneName,
    doneView: sheet.doneView,
    loading: () => <FormSkeleton fields={1} />,
    body: ({ model, args }) => <sheet.body fields={model.fields} args={args} />,
  })
