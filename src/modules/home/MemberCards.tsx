import { formatDate } from '../../core/format/dates'
import { formatPointsNumber } from '../../core/format/points'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Bone } from '../../core/ui/Bone'
import { Button } from '../../core/ui/Button'
import { Picture } from '../../core/ui/pictures/Picture'
import { tierPicture } from '../customer/tiers/tierPicture'
import { identifiers } from '../identifiers/routes'
import styles from './MemberCards.module.css'
import type { Recognition } from './recognition'

/** The member's tier, and what he has to spend. */
export const MemberCards = ({ tier, balance, name }: Pick<Recognition, 'tier' | 'balance'> & { name: string }) => (
  <div className={styles.cards}>
    <div className={styles.card}>
      {tier === 'coming' ? (
        <Bones />
      ) : (
        <>
          {tier !== undefined && <Picture name={tierPicture(tier) ?? 'ext/icon_tier_drive'} size={44} eager />}
          <strong>
            {tier === null
              ? t('core.recognition_scheme_tier.defaults')
              : t('ext.core.home.recognition_status') + (tier?.name ?? '-')}
          </strong>
          {tier?.endDate && <span>{t('ext.core.home.recognition_end_date', { date: formatDate(tier.endDate) })}</span>}
        </>
      )}
    </div>
    <div className={styles.card}>
      {balance === 'coming' ? (
        <Bone width="70%" height={36} />
      ) : (
        <p>
          <b>{balance === undefined ? '-' : formatPointsNumber(balance?.totalPointsBalance)}</b>
          {t('ext.core.home.recognition_points')}
        </p>
      )}
      <Button small name={name} data-key={name} onClick={() => services.get(NavigationService).showSheet(identifiers)}>
        {t('ext.core.home.recognition_redeem_points')}
      </Button>
    </div>
  </div>
)

const Bones = () => (
  <>
    <Bone width={44} height={36} />
    <div className={styles.words}>
      <Bone width="80%" height={20} />
    </div>
  </>
)
