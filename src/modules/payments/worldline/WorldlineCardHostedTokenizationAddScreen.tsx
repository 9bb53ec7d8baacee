import { firstValueFrom } from 'rxjs'
import { isSafePage } from '../../../core/device/links'
import { showErrorDialog } from '../../../core/dialogs/dialogs'
import { AppException, NoDataError, ToldException } from '../../../core/errors'
import { CurrenciesRepository } from '../../../core/reference/currencies'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { ScriptedPageView } from '../../../core/ui/html/ScriptedPageView'
import { defineScreen } from '../../../core/ui/screens/screen'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import type { Close } from '../../../core/ui/screens/sheet'
import { endAdd } from '../addPaymentMethod'
import { getDeviceInfo } from '../deviceInfo'
import { PaymentsRepository } from '../paymentsRepository'
import { type TokenizerPage, tokenizerHtml, tokenizerScript } from './tokenizerScript'

interface Message {
  status?: string
  error?: { message?: string }
  result?: { hostedTokenizationId?: string }
}

/** The provider's own form, for programmes that don't want one in the app. */
class WorldlineCardHostedTokenizationAddScreenModel extends VyrScreenModel {
  page: TokenizerPage | null = null
  /** The page itself is at work. */
  isWaiting = true
  #isAdding = false
  readonly #merchantId: string
  readonly #close: Close<void>

  constructor({ merchantId }: { merchantId: string }, close: Close<void>) {
    super()
    this.#merchantId = merchantId
    this.#close = close
  }

  override async load() {
    const { hostUrl, hostedTokenizationUrl } = await services
      .get(PaymentsRepository)
      .createHostedTokenizationPage(this.#merchantId)
    if (!isSafePage(hostUrl) || !isSafePage(hostedTokenizationUrl)) throw new NoDataError('No page for the card')
    this.isWaiting = true
    this.page = { hostUrl, pageUrl: hostedTokenizationUrl, label: t('core.common.add'), style: buttonStyle() }
  }

  readonly hearLoading = (text: string) => {
    const { status, error } = read(text)
    if (status === 'tokenizationLoadingCompleted') this.#wait(false)
    if (status === 'tokenizationLoadingFailed' || !status) this.fail(toldBy(error))
  }

  readonly hear = (text: string) => {
    const { status, error, result } = read(text)
    if (status === 'tokenizationStarted') return this.#wait(true)
    if (status === 'tokenizationCompleted' && result?.hostedTokenizationId)
      return this.#add(result.hostedTokenizationId)
    if (status && !['tokenizationCompleted', 'tokenizationFailed'].includes(status)) return
    this.#wait(false)
    showErrorDialog(toldBy(error))
  }

  /** The page may say twice that it is done. */
  async #add(providerMethodId: string) {
    if (this.#isAdding) return
    this.#isAdding = true
    const payments = services.get(PaymentsRepository)
    await this.act(async () => {
      const currency = await firstValueFrom(services.get(CurrenciesRepository).watchDefaultCurrency())
      const added = await payments.addPaymentMethod({
        type: 'CARD',
        merchantId: this.#merchantId,
        providerMethodId,
        paymentMethodAddType: 'HOSTED',
        currency: currency?.code,
        setAsDefault: !(await firstValueFrom(payments.watchMethods())).length,
        deviceInfo: await getDeviceInfo(),
      })
      this.#close()
      endAdd(added)
    })
    this.#isAdding = false
    this.#wait(false)
  }

  #wait(isWaiting: boolean) {
    this.isWaiting = isWaiting
    this.changed()
  }
}

function read(text: string): Message {
  try {
    return Object(JSON.parse(text))
  } catch {
    return {}
  }
}

/** What the provider says itself, where it says anything. */
const toldBy = (error: Message['error']) =>
  error?.message ? new ToldException(error.message) : new AppException('The card form failed')

function buttonStyle() {
  const theme = getComputedStyle(document.documentElement)
  const token = (name: string) => theme.getPropertyValue(name).trim()
  return {
    width: '100%',
    height: '50px',
    border: 'none',
    borderRadius: token('--radii-small') || '8px',
    background: token('--primaryBrand'),
    color: token('--onPrimaryBrand') || '#fff',
    font: token('--font-bodyBold') || '600 16px sans-serif',
  }
}

export const WorldlineCardHostedTokenizationAddScreen = defineScreen({
  model: (args: { merchantId: string }, close) => new WorldlineCardHostedTokenizationAddScreenModel(args, close),
  title: 'payments.methods.add.title',
  kind: 'form',
  wantsPrivacyScreen: true,
  body: ({ model }) => (
    <div aria-busy={model.isWaiting} data-key="worldline_card_hosted_tokenization_add_screen_web_view">
      <ScriptedPageView
        title={t('payments.methods.add.title')}
        html={tokenizerHtml}
        script={tokenizerScript(model.page!)}
        channels={{ tokenizationLoading: model.hearLoading, tokenization: model.hear }}
      />
    </div>
  ),
})
