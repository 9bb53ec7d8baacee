import { t } from '../../translations/texts'
import { DateField } from './DateField'
import styles from './DateRangeDropdown.module.css'
import { type DateRange, type DateRangeFilterType, dateRangeTypes } from './dateRange'
import { SelectField } from './SelectField'
import { useField } from './useField'

const labels: Record<DateRangeFilterType, () => string> = {
  none: () => t('core.filters.dates.none'),
  today: () => t('core.filters.dates.today'),
  yesterday: () => t('core.filters.dates.yesterday'),
  last30Days: () => t('core.filters.dates.last_days', { days: 30 }),
  last60Days: () => t('core.filters.dates.last_days', { days: 60 }),
  last90Days: () => t('core.filters.dates.last_days', { days: 90 }),
  lastYear: () => t('core.filters.dates.last_year'),
  custom: () => t('core.filters.dates.custom'),
}

/** Narrows a list to a period; two days can be chosen where none of the usual ones fits. */
export function DateRangeDropdown({ range }: { range: DateRange }) {
  useField(range.type)
  return (
    <div className={styles.range}>
      <SelectField
        label={t('core.filters.dates.range')}
        name="ranges_button"
        field={range.type}
        options={dateRangeTypes.map((value) => ({ value, label: labels[value]() }))}
      />
      {range.type.value === 'custom' && (
        <div className={styles.days}>
          <DateField
            data-key="vyr_filter_dates_from_date_field"
            label={t('core.filters.dates.from')}
            field={range.from}
          />
          <DateField data-key="vyr_filter_dates_to_date_field" label={t('core.filters.dates.to')} field={range.to} />
        </div>
      )}
    </div>
  )
}
