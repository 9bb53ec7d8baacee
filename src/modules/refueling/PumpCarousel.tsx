import { useEffect, useRef } from 'react'
import { AnalyticsService } from '../../core/analytics'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import type { Field } from '../../core/ui/fields/field'
import { useField } from '../../core/ui/fields/useField'
import { Icon } from '../../core/ui/pictures/Icon'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import { TapArea } from '../../core/ui/TapArea'
import type { AtPumpTexts } from './atPumpTexts'
import styles from './PumpCarousel.module.css'

interface Props {
  field: Field<number | null>
  pumps: readonly number[]
  texts?: AtPumpTexts
}

const itemOf = (pump: number) => ({ type: 'pump_number', value: String(pump) })

interface TileProps {
  pump: number
  selected: boolean
  texts: AtPumpTexts
  choose: () => void
}

const RefuelingPumpTile = ({ pump, selected, texts, choose }: TileProps) => (
  <TapArea
    role="radio"
    aria-checked={selected}
    aria-label={t(`${texts}.step_2.pump_number`, { pumpNumber: pump })}
    name="pump_number_button"
    className={styles.pump}
    onClick={choose}
    {...tapsAbout('pump_number', String(pump))}
  >
    <span>{pump}</span>
    <Icon name={selected ? 'refueling/pump_icon_selected' : 'refueling/pump_icon'} size={48} />
  </TapArea>
)

/** The pumps in a row: the one in the middle is chosen. It begins before the first, with none. */
export function PumpCarousel({ field, pumps, texts = 'ext.refueling.at_pump.setup' }: Props) {
  useField(field)
  const row = useRef<HTMLDivElement>(null)
  const resting = useRef<ReturnType<typeof setTimeout>>(undefined)
  const chosen = field.value

  const show = (pump: number, behavior?: ScrollBehavior) =>
    row.current!.children[pumps.indexOf(pump) + 1]?.scrollIntoView({ behavior, block: 'nearest', inline: 'center' })
  const keep = useRef(() => {})
  keep.current = () => void (chosen !== null && show(chosen, 'instant'))
  useEffect(() => {
    // A turned phone must not choose the next pump: this also comes at the beginning.
    const observer = new ResizeObserver(() => keep.current())
    observer.observe(row.current!)
    return () => {
      observer.disconnect()
      clearTimeout(resting.current)
    }
  }, [])

  /** What passes by on the way isn't chosen. */
  const scrolled = () => {
    clearTimeout(resting.current)
    resting.current = setTimeout(() => {
      const { scrollLeft, scrollWidth, clientWidth } = row.current!
      const at = Math.round((scrollLeft / (scrollWidth - clientWidth)) * pumps.length)
      const pump = pumps[at - 1] ?? null
      if (pump === field.value) return
      field.value = pump
      if (pump !== null) services.find(AnalyticsService)?.logClick({ name: 'pump_number_button', item: itemOf(pump) })
    }, 100)
  }
  const choose = (pump: number) => {
    field.value = pump
    show(pump)
  }

  return (
    <div className={styles.choice}>
      <h2 data-wrong={field.message !== null}>
        {t(
          chosen === null && texts === 'ext.refueling.at_pump.setup'
            ? `${texts}.step_1.pump_select`
            : `${texts}.step_1.pump_number`,
        )}
      </h2>
      <div
        ref={row}
        role="radiogroup"
        aria-label={t(`${texts}.step_1.pump_number`)}
        aria-invalid={field.message !== null}
        className={styles.row}
        data-key="refueling_pumps_scroll_key"
        onScroll={scrolled}
      >
        <div aria-hidden="true" className={styles.none} />
        {pumps.map((pump) => (
          <RefuelingPumpTile
            key={pump}
            pump={pump}
            selected={pump === chosen}
            texts={texts}
            choose={() => choose(pump)}
          />
        ))}
      </div>
    </div>
  )
}
