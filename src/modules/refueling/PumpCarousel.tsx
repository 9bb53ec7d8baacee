import { type TouchEvent, useEffect, useId, useRef } from 'react'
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
  /** Pills, where it doesn't say so. */
  look?: 'boxes'
}

const count = (pump: number) =>
  services.find(AnalyticsService)?.logClick({
    name: 'pump_number_button',
    item: { type: 'pump_number', value: String(pump) },
  })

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

const middleOf = (element: Element) => {
  const { left, right } = element.getBoundingClientRect()
  return (left + right) / 2
}

/** The pumps in a row: the one in the middle is chosen. */
export function PumpCarousel({ field, pumps, titles, optional = false, look }: Props) {
  useField(field)
  const row = useRef<HTMLDivElement>(null)
  const counting = useRef<ReturnType<typeof setTimeout>>(undefined)
  /** What moves the row: else the focus or a screen reader, which pass all pumps on their way to what comes next. */
  const hand = useRef<'none' | 'holds it' | 'has moved it'>('none')
  const width = useRef(0)
  const chosen = field.value
  const title = useId()
  const slots: readonly (number | null)[] = optional ? [null, ...pumps] : pumps

  /** The page itself stays: it may show the row only in part, and the finger is on what lies below. */
  const show = (pump: number | null, behavior?: ScrollBehavior) => {
    const slot = row.current!.children[slots.indexOf(pump)]
    if (slot) row.current!.scrollBy({ behavior, left: middleOf(slot) - middleOf(row.current!) })
  }
  const keep = useRef(() => {})
  keep.current = () => {
    width.current = row.current!.clientWidth
    if (field.value !== null) show(field.value, 'instant')
  }
  useEffect(() => {
    // A turned phone must not choose the next pump: this also comes at the beginning.
    const observer = new ResizeObserver(() => keep.current())
    observer.observe(row.current!)
    return () => observer.disconnect()
  }, [])

  /** At each moment: the member may go on while the row still moves. */
  const scrolled = () => {
    if (hand.current === 'none' || row.current!.clientWidth !== width.current) return
    const middle = middleOf(row.current!)
    const distances = [...row.current!.children].map((slot) => Math.abs(middleOf(slot) - middle))
    const pump = slots[distances.indexOf(Math.min(...distances))] ?? null
    if (pump === field.value) return
    field.value = pump
    clearTimeout(counting.current)
    // What only passes by isn't counted.
    if (pump !== null) counting.current = setTimeout(count, 500, pump)
  }
  const rested = () => {
    if (hand.current === 'holds it') return
    hand.current = 'none'
    if (!row.current!.contains(document.activeElement)) show(field.value)
  }
  const choose = (pump: number) => {
    hand.current = 'none'
    field.value = pump
    show(pump)
  }
  const touched = ({ touches }: TouchEvent) => {
    hand.current = touches.length ? 'holds it' : 'has moved it'
  }

  return (
    <div className={styles.choice}>
      <h2 id={title} data-wrong={field.message !== null}>
        {t(titles[chosen === null ? 0 : 1])}
      </h2>
      <div
        ref={row}
        role="radiogroup"
        aria-label={t(titles[1])}
        aria-invalid={field.message !== null}
        aria-describedby={field.message === null ? undefined : title}
        className={`${styles.row} ${look ? styles[look] : ''}`}
        data-key="refueling_pumps_scroll_key"
        onTouchStart={touched}
        onTouchEnd={touched}
        onTouchCancel={touched}
        onWheel={() => {
          hand.current = 'has moved it'
        }}
        onFocus={({ target }) => {
          hand.current = 'none'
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
