import { services } from '../../../core/services'
import { OtpService } from '../../../core/session'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { CodeField } from '../../../core/ui/fields/CodeField'
import { Field } from '../../../core/ui/fields/field'
import { Form } from '../../../core/ui/fields/form'
import { defineScreen } from '../../../core/ui/screen'
import { VyrScreenModel } from '../../../core/ui/screenModel'
import type { Close } from '../../../core/ui/sheet'
import { type OtpArguments, OtpRequiredError } from '../../authorization/oneTimeCode'
import styles from './ExtOtpScreen.module.css'

const length = 6

class ExtOtpScreenModel extends VyrScreenModel {
  readonly code = new Field('', null)
  readonly form = new Form(() => this.verify())
  readonly #codes = services.get(OtpService)
  readonly #close: Close<boolean>

  constructor(
    readonly args: OtpArguments,
    close: Close<boolean>,
  ) {
    super()
    this.#close = close
    this.#codes.session = args.error.session
  }

  override dispose() {
    super.dispose()
    this.#codes.token = null
    this.#codes.session = null
  }

  /** The refused call once more, with the code. */
  async verify() {
    const code = this.code.value
    if (code.length !== length) return
    const done = await this.act(async () => {
      this.#codes.token = code
      try {
        await this.args.action()
      } finally {
        this.#codes.token = null
      }
    })
    if (done) this.#close(true)
  }

  /** The same call without a code: it is refused again, and another code is on its way. */
  async resend() {
    this.#codes.token = null
    let accepted = false
    await this.act(async () => {
      try {
        await this.args.action()
        accepted = true
      } catch (error) {
        if (!(error instanceof OtpRequiredError)) throw error
        this.#codes.session = error.session
        this.code.value = ''
      }
    })
    // Now and then no code is asked for any more: then the change is done.
    if (accepted) this.#close(true)
  }
}

export const ExtOtpScreen = defineScreen({
  model: (args: OtpArguments, close: Close<boolean>) => new ExtOtpScreenModel(args, close),
  title: ({ args }) => t(args.title ?? 'ext.core.otp.title'),
  public: true,
  kind: 'form',
  bar: 'close',
  body: ({ model }) => (
    <div className={styles.page}>
      <p>{t('ext.core.otp.message')}</p>
      <strong>{model.args.recipient ?? model.args.error.recipient}</strong>
      <CodeField label={t('ext.core.otp.title')} field={model.code} onComplete={() => model.verify()} />
      <p className={styles.again}>
        {t('ext.core.otp.no_code')}
        <Button name="resend_button" look="text" small onClick={() => model.resend()}>
          {t('ext.core.otp.resend')}
        </Button>
      </p>
    </div>
  ),
  panel: ({ model }) => (
    <Button name="send_button" disabled={model.code.value.length !== length} onClick={() => model.verify()}>
      {t(model.args.actionLabel ?? 'ext.core.otp.action')}
    </Button>
  ),
})
