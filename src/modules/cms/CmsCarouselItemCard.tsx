import { Card } from '../../core/ui/Card'
import { CmsImage } from '../../core/ui/pictures/CmsImage'
import { parseColor } from '../../core/ui/theme/colour'
import styles from './CmsCarouselItemCard.module.css'
import type { CmsCarouselItemDatabaseModel } from './carousels'

interface Props {
  item: CmsCarouselItemDatabaseModel
  onClick?: () => void
}

/** What the editors announce on the home screen, in their colours. */
export const CmsCarouselItemCard = ({ item, onClick }: Props) => (
  <Card className={styles.card} onClick={onClick}>
    <div className={styles.ground} style={{ background: parseColor(item.backgroundColor) }}>
      <div className={styles.words}>
        <strong style={{ color: parseColor(item.headerColor) }}>{item.header}</strong>
        <span style={{ color: parseColor(item.subHeaderColor) }}>{item.subHeader}</span>
      </div>
      <CmsImage address={item.backgroundImage} className={styles.picture} />
    </div>
  </Card>
)
