import { useEffect, useRef } from 'react'
import { AnalyticsService } from '../../core/analytics'
import { services } from '../../core/services'
import { type TextKey, t } from '../../core/translations/texts'
import type { Field } from '../../core/ui/fields/field'
import { useField } from '../../core/ui/fields/useField'
import { Icon } from '../../core/ui/pictures/Icon'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import { TapArea } from '../../core/ui/TapArea'
import styles from './PumpCarousel.module.css'

interface Props {
  field: Field<number | null>
  pumps: readonly number[]
  /** What stands above it, before and after one is chosen. */
  titles: readonly [TextKey, TextKey]
  /** It begins before the first one, with none chosen. */
  optional?: boolean
}

/** Older iPhones don't. */
const saysWhenScrolled = 'onscrollend' in window

const itemOf = (pump: number) => ({ type: 'pump_number', value: String(pump) })

interface TileProps {
  pump: number
  selected: boolean
  choose: () => void
}

const RefuelingPumpTile = ({ pump, selected, choose }: TileProps) => (
  <TapArea
    role="radio"
    aria-checked={selected}
    aria-label={t('ext.refueling.at_pump.setup.step_2.pump_number', { pumpNumber: pump })}
    name="pump_number_button"
    className={styles.pump}
    onClick={choose}
    {...tapsAbout('pump_number', String(pump))}
  >
    <span>{pump}</span>
    <Icon name={selected ? 'refueling/pump_icon_selected' : 'refueling/pump_icon'} size={48} />
  </TapArea>
)

/** The pumps in a row: the one in the middle is chosen. */
export function PumpCarousel({ field, pumps, titles, optional = false }: Props) {
  useField(field)
  const row = useRef<HTMLDivElement>(null)
  const resting = useRef<ReturnType<typeof setTimeout>>(undefined)
  /** By hand: the row also follows the focus and a screen reader, which pass all pumps on their way to what comes next. */
  const swiped = useRef(false)
  const chosen = field.value
  const slots: readonly (number | null)[] = optional ? [null, ...pumps] : pumps

  const show = (pump: number | null, behavior?: ScrollBehavior) =>
    row.current!.children[slots.indexOf(pump)]?.scrollIntoView({ behavior, block: 'nearest', inline: 'center' })
  const keep = useRef(() => {})
  keep.current = () => void (field.value !== null && show(field.value, 'instant'))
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
  const rested = () => {
    if (!swiped.current) return
    const { scrollLeft, scrollWidth, clientWidth } = row.current!
    const place = (scrollLeft / (scrollWidth - clientWidth)) * (slots.length - 1)
    // A slow phone pauses between two of them.
    if (Math.abs(place - Math.round(place)) > 0.1) return
    swiped.current = !saysWhenScrolled
    const pump = slots[Math.round(place)] ?? null
    if (pump === field.value) return
    field.value = pump
    if (pump !== null) services.find(AnalyticsService)?.logClick({ name: 'pump_number_button', item: itemOf(pump) })
  }
  const scrolled = () => {
    if (saysWhenScrolled) return
    clearTimeout(resting.current)
    resting.current = setTimeout(rested, 100)
  }
  const choose = (pump: number) => {
    field.value = pump
    show(pump)
  }

  return (
    <div className={styles.choice}>
      <h2 data-wrong={field.message !== null}>{t(titles[chosen === null ? 0 : 1])}</h2>
      <div
        ref={row}
        role="radiogroup"
        aria-label={t(titles[1])}
        aria-invalid={field.message !== null}
        className={styles.row}
        data-key="refueling_pumps_scroll_key"
        onPointerDown={() => {
          swiped.current = true
        }}
        onWheel={() => {
          swiped.current = true
        }}
        onFocus={({ target }) => {
          swiped.current = false
          // By itself the browser leaves a pump where it shows only an edge.
          if (target.matches(':focus-visible')) target.scrollIntoView({ block: 'nearest', inline: 'center' })
        }}
        onBlur={({ relatedTarget }) => row.current!.contains(relatedTarget) || show(field.value)}
        onScroll={scrolled}
        onScrollEnd={rested}
      >
        {optional && <div aria-hidden="true" className={styles.none} />}
        {pumps.map((pump) => (
          <RefuelingPumpTile key={pump} pump={pump} selected={pump === chosen} choose={() => choose(pump)} />
        ))}
      </div>
    </div>
  )
}
