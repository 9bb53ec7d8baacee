import { t } from '../../../core/translations/texts'
import styles from './TierNameLabel.module.css'
import { tierStyle } from './tierColour'

interface Tier {
  name: string | null
  priority: number | null
}

/** In the tier's colour, as far as that can be read. */
export const TierNameLabel = ({ tier }: { tier: Tier | null }) => (
  <strong className={`${styles.name} ${tier ? styles.tier : ''}`} style={tierStyle(tier)}>
    {tier?.name || t('core.recognition_scheme_tier.defaults')}
  </strong>
)

/** Lies under a card as its coloured edge. */
export const TierColorStrip = ({ tier }: { tier: Tier | null }) => (
  <div className={styles.strip} style={tier ? tierStyle(tier) : undefined} />
)
