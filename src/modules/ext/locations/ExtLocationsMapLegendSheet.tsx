import { t } from '../../../core/translations/texts'
import { Picture } from '../../../core/ui/pictures/Picture'
import { defineSheet } from '../../../core/ui/screens/sheet'
import styles from './ExtLocationsMapLegendSheet.module.css'

/** What the pins on the map mean. */
export const ExtLocationsMapLegendSheet = defineSheet({
  title: () => t('ext.locations.map.legend.title'),
  closable: true,
  body: () => (
    <ul className={styles.legend}>
      {(['open', 'closed'] as const).map((state) => (
        <li key={state}>
          <Picture name={`ext/location_legend_${state}`} />
          {t(`ext.locations.map.legend.${state}`)}
        </li>
      ))}
    </ul>
  ),
})
