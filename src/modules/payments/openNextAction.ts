import { LauncherService } from '../../core/device/launcher'
import { ToldException } from '../../core/network/errors'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'

interface NextAction {
  nextActionType: string | null
  nextActionUrl: string | null
}

/** What the provider wants of the member first: an answer to his bank, on its page in his own browser. */
export async function openNextAction({ nextActionType, nextActionUrl }: NextAction) {
  const launcher = services.get(LauncherService)
  const options = { allowInAppBrowser: false, tryDeepLinkFirst: false }
  if (nextActionType !== 'redirect_url' || !nextActionUrl || !(await launcher.launchUrl(nextActionUrl, options)))
    throw new ToldException(t('payments.bank.failed'))
}
