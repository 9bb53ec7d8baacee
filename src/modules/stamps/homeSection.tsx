import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Card } from '../../core/ui/Card'
import { Picture } from '../../core/ui/Picture'
import { RemoteImage } from '../../core/ui/RemoteImage'
import { tapsAbout } from '../../core/ui/tapsAbout'
import { CarouselSection } from '../home/CarouselSection'
import { defineSection } from '../home/homeSection'
import styles from './homeSection.module.css'
import { stampDetails, stampsList } from './routes'
import type { Stamp } from './stamp'
import { stampCells } from './stampCells'
import { StampsRepository } from './stampsRepository'

const open = (code: string) => services.get(NavigationService).pushNamed(stampDetails, { code })

function StampCard({ stamp }: { stamp: Stamp }) {
  const { columns, cells } = stampCells(stamp, { rows: 2 })
  return (
    <Card name="stamps_item_tap" onClick={() => open(stamp.code)} {...tapsAbout('Stamp', stamp.code)}>
      <span className={styles.title}>
        <strong>{stamp.currentValueText ?? stamp.name}</strong>
        <span>{t('ext.stamps.home.details')}</span>
      </span>
      <span className={styles.grid} style={{ gridTemplateColumns: `repeat(${columns}, 1fr)` }}>
        {cells.map(({ number, achieved, imageId, text }) => (
          <span key={number} className={styles.cell}>
            {achieved ? (
              <RemoteImage file={imageId} placeholder={<Picture name="stamps/stamp" />} />
            ) : (
              <span className={styles.open}>{number}</span>
            )}
            {text && <small>{text}</small>}
          </span>
        ))}
      </span>
    </Card>
  )
}

/** The cards on which the member collects. */
export const stampsSection = defineSection<readonly Stamp[]>({
  watch: () => services.get(StampsRepository).watchStamps(),
  refresh: () => [services.get(StampsRepository).refreshStamps()],
  body: ({ data: stamps }) =>
    stamps.length ? (
      <CarouselSection
        title={t('ext.stamps.home.title')}
        items={stamps}
        id={({ code }) => code}
        showAll={stamps.length > 1 ? () => services.get(NavigationService).pushNamed(stampsList) : undefined}
        name="see_all_stamps_button"
      >
        {(stamp) => <StampCard stamp={stamp} />}
      </CarouselSection>
    ) : null,
})
