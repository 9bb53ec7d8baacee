import { services } from '../../core/services'
import { OtpService } from '../../core/session'
import { type TextKey, t } from '../../core/translations/texts'
import { Form } from '../../core/ui/fields/form'
import { SubmitButton } from '../../core/ui/fields/SubmitButton'
import { defineScreen } from '../../core/ui/screens/screen'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import type { Close } from '../../core/ui/screens/sheet'
import { showSnackbar } from '../../core/ui/screens/snackbar'
import { CodeForm, codeField } from './CodeForm'
import { type OtpArguments, OtpRequiredError } from './oneTimeCode'

class CodeModel extends VyrScreenModel {
  readonly code = codeField()
  readonly form = new Form(() => this.#verify())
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

  #verify() {
    return this.#send(this.code.value)
  }

  /** The same call without a code: it is refused again, and another code is on its way. */
  resend() {
    return this.#send(null)
  }

  /**
   * The refused call once more. Now and then no code is asked for any more, and then the change is done; or another one is,
   * as when the answer to the right one was lost.
   */
  async #send(code: string | null) {
    let accepted = false
    await this.act(async () => {
      this.#codes.token = code
      try {
        await this.args.action()
        accepted = true
      } catch (error) {
        if (!(error instanceof OtpRequiredError)) throw error
        this.#codes.session = error.session
        this.code.beginAnew('')
        showSnackbar(t('ext.cognito.errors.otp_sent'), { title: t('core.otp.title') })
      } finally {
        this.#codes.token = null
      }
    })
    if (accepted) this.#close(true)
  }
}

interface Edition {
  /** Where its texts are. */
  texts: 'core.otp' | 'ext.core.otp'
  bar?: { cancel: TextKey }
  headline?: (args: OtpArguments) => TextKey
  message: (args: OtpArguments) => TextKey
}

export const codeScreen = ({ texts, bar, headline, message }: Edition) =>
  defineScreen({
    model: (args: OtpArguments, close: Close<boolean>) => new CodeModel(args, close),
    title: ({ args }) => t(args.title ?? `${texts}.title`),
    public: true,
    kind: 'form',
    bar,
    body: ({ model }) => (
      <CodeForm
        texts={texts}
        headline={headline?.(model.args)}
        message={message(model.args)}
        form={model.form}
        code={model.code}
        recipient={model.args.recipient ?? model.args.error.recipient}
        resendName="resend_button"
        onResend={() => model.resend()}
      />
    ),
    panel: ({ model }) => (
      <SubmitButton name="send_button" form={model.form}>
        {t(model.args.actionLabel ?? `${texts}.action`)}
      </SubmitButton>
    ),
  })
