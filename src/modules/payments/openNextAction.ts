import { LauncherService } from '../../core/device/launcher'
import { isSafePage } from '../../core/device/links'
import { ToldException } from '../../core/errors'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'

interface NextAction {
  nextActionType: string | null
  nextActionUrl: string | null
}

/** What the provider wants of the member first: an answer to his bank, on its page in his own browser. */
export async function openNextAction({ nextActionType, nextActionUrl }: NextAction) {
  const isKnown = nextActionType === 'redirect_url' && isSafePage(nextActionUrl)
  const options = { allowInAppBrowser: false, tryDeepLinkFirst: false }
  if (!isKnown || !(await services.get(LauncherService).launchUrl(nextActionUrl, options)))
    throw new ToldException(t('payments.bank.failed'))
}
