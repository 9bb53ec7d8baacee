import { formatDate } from '../../core/format/dates'
import { formatNumber } from '../../core/format/numbers'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { ImageCard } from '../../core/ui/ImageCard'
import { Icon } from '../../core/ui/pictures/Icon'
import { Picture } from '../../core/ui/pictures/Picture'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import styles from './BenefitCard.module.css'
import type { Benefit, BenefitPool } from './benefitPool'
import { benefitDetails } from './routes'

function until({ automaticallySelected, chosen, availableTo }: Benefit) {
  const resign = !automaticallySelected && chosen?.find((one) => one.switchAvailableDate)?.switchAvailableDate
  if (resign) return `${t('benefits.common.resign_after')}${formatDate(resign)}`
  return availableTo && `${t('benefits.common.use_before')} ${formatDate(availableTo)}`
}

function state({ automaticallySelected, limitUsed }: Benefit) {
  if (automaticallySelected) return t('benefits.common.active')
  const used = limitUsed ?? 0
  return used < 2 ? t('benefits.common.selected') : t('benefits.common.selected_multiple', { used: formatNumber(used) })
}

export const BenefitCard = ({ pool, benefit }: { pool: BenefitPool; benefit: Benefit }) => (
  <ImageCard
    name="benefits_item_tap"
    file={benefit.imageId}
    over={
      !benefit.selectable && (
        <span className={styles.lock}>
          <Picture name="benefits/lock_large" size={50} />
        </span>
      )
    }
    title={benefit.rewardName ?? ''}
    onClick={() =>
      services.get(NavigationService).pushNamed(benefitDetails, {
        benefitPoolDefinitionId: pool.benefitPoolDefinitionId,
        rewardCode: benefit.rewardCode ?? '',
      })
    }
    {...tapsAbout('Benefit pool reward', benefit.rewardCode ?? undefined)}
  >
    <span className={styles.lines}>
      {until(benefit)}
      {benefit.selected && (
        <span className={styles.done}>
          <Icon name="core/check_small" size={18} />
          {state(benefit)}
        </span>
      )}
    </span>
  </ImageCard>
)
