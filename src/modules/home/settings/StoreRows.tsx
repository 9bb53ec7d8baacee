import { AppReviewService } from '../../../core/device/appReview'
import { LauncherService } from '../../../core/device/launcher'
import { ShareService } from '../../../core/device/share'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { LabelRow } from '../../../core/ui/lists/LabelRow'
import type { Act } from '../../../core/ui/screens/screenModel'

interface Props {
  /** The app's page in the store; without it nobody shares the app. */
  link: string | null
  texts: 'core.settings' | 'ext.customer.profile.app'
  icons: 'core' | 'ext'
  act: Act
}

/** The member rates the app, or tells others of it. */
export function StoreRows({ link, texts, icons, act }: Props) {
  const rate = async () => {
    const asked = await services.get(AppReviewService).requestReview()
    // Without a store's own question, as in a browser, the app's page there takes the stars.
    if (!asked && link) await services.get(LauncherService).launchUrl(link, { allowInAppBrowser: false })
  }
  const share = (link: string) => services.get(ShareService).shareText(t(`${texts}.share.message`, { link }))
  return (
    <>
      <LabelRow
        icon={`${icons}/rate_icon`}
        label={t(`${texts}.rate`)}
        name="app_rate_button"
        onClick={() => act(rate)}
      />
      {link && (
        <LabelRow
          icon={`${icons}/share_icon`}
          label={t(`${texts}.share.title`)}
          name="app_share_button"
          onClick={() => act(() => share(link))}
        />
      )}
    </>
  )
}
