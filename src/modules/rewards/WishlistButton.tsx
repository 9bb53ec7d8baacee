import { showErrorDialog } from '../../core/dialogs/dialogs'
import { checkMember } from '../../core/navigation/checkMember'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { t } from '../../core/translations/texts'
import { IconButton } from '../../core/ui/IconButton'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import type { Reward } from './reward'
import { RewardsRepository } from './rewardsRepository'

interface Props {
  reward: Reward
  /** Under this name analytics count its taps. */
  name: string
  view?: string
  className?: string
  /** Whose words a guest reads. */
  place?: 'list' | 'home' | 'details'
}

/** The heart of a reward. It fills when the back end has noted the wish. */
export function WishlistButton({ reward: { code, wishlist }, name, view, className, place = 'list' }: Props) {
  // A guest may still see what was fetched for the member before him.
  const isWished = !!wishlist && services.get(VyrAuthorizationService).isAuthorized
  return (
    <IconButton
      look="floating"
      icon={isWished ? 'core/like_on' : 'core/like_off'}
      size={20}
      label={t('rewards.list.tab_wishlist')}
      aria-pressed={isWished}
      name={name}
      view={view}
      className={className}
      onClick={() => {
        if (checkMember(t(`rewards.${place}.guest.wishlist`)))
          services.get(RewardsRepository).setWishlisted(code, !isWished).catch(showErrorDialog)
      }}
      {...tapsAbout('Reward', code)}
    />
  )
}
