import {
  type ComponentProps,
  type CSSProperties,
  type MouseEvent,
  type ReactNode,
  useEffect,
  useEffectEvent,
  useRef,
} from 'react'
import { t } from '../../translations/texts'
import { useViewKey } from '../viewKey'
import styles from './Slider.module.css'

interface Bounds {
  min: number
  max: number
  step?: number
  disabled?: boolean
  /** Under this name analytics count its drags. */
  name?: string
}

interface Props extends Bounds {
  label: string
  value: number
  /** The value in words, for those who can't see what stands beside it. */
  said?: string
  onChange?: (value: number) => void
  /** The finger has let go. */
  onRelease?: (value: number) => void
}

export interface Range {
  start: number | null
  end: number | null
}

interface RangeProps extends Bounds {
  label: string
  /** An open end lies at the bound. */
  value: Range
  /** Each end in words, for those who can't see what stands beside it. */
  say?: (end: number | null) => string
  onChange?: (value: Range) => void
  onRelease?: (value: Range) => void
}

const within = ({ min, max }: Bounds, value: number) => Math.min(max, Math.max(min, value))

export function Slider({ label, value, said, onChange, onRelease, ...bounds }: Props) {
  const shown = within(bounds, value)
  return (
    <Track {...bounds} from={bounds.min} to={shown}>
      <Thumb {...bounds} aria-label={label} aria-valuetext={said} value={shown} move={onChange} release={onRelease} />
    </Track>
  )
}

export function RangeSlider({ label, value, say, onChange, onRelease, ...bounds }: RangeProps) {
  const start = within(bounds, value.start ?? bounds.min)
  const end = Math.max(start, within(bounds, value.end ?? bounds.max))
  const from = (moved: number) => ({ start: Math.min(moved, end), end })
  const to = (moved: number) => ({ start, end: Math.max(moved, start) })
  // Where both lie at one place, the one on top has the longer way to go.
  const upperHalf = start > (bounds.min + bounds.max) / 2
  return (
    <Track {...bounds} from={start} to={end}>
      <Thumb
        {...bounds}
        aria-label={`${label}, ${t('core.common.from')}`}
        aria-valuetext={say?.(value.start)}
        value={start}
        style={{ zIndex: upperHalf ? 1 : 0 }}
        move={(moved) => onChange?.(from(moved))}
        release={(moved) => onRelease?.(from(moved))}
      />
      <Thumb
        {...bounds}
        aria-label={`${label}, ${t('core.common.to')}`}
        aria-valuetext={say?.(value.end)}
        value={end}
        move={(moved) => onChange?.(to(moved))}
        release={(moved) => onRelease?.(to(moved))}
      />
    </Track>
  )
}

function Track({
  min,
  max,
  from,
  to,
  children,
}: Pick<Bounds, 'min' | 'max'> & { from: number; to: number; children: ReactNode }) {
  const share = (value: number) => (max > min ? (value - min) / (max - min) : 0)
  /** Not everybody can drag: a tap on the line brings the nearer thumb there. */
  const tapped = ({ currentTarget, target, clientX }: MouseEvent<HTMLDivElement>) => {
    if (target !== currentTarget) return
    const { left, width } = currentTarget.getBoundingClientRect()
    const wanted = min + ((clientX - left - 16) / (width - 32)) * (max - min)
    const away = (thumb: HTMLInputElement) => Math.abs(thumb.valueAsNumber - wanted)
    const [thumb] = [...currentTarget.querySelectorAll<HTMLInputElement>('input:enabled')].sort(
      (one, other) => away(one) - away(other),
    )
    if (!thumb) return
    thumb.valueAsNumber = wanted
    for (const type of ['input', 'change']) thumb.dispatchEvent(new Event(type, { bubbles: true }))
  }
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions lint/a11y/useKeyWithClickEvents: keys move the thumbs themselves
    <div
      onClick={tapped}
      className={styles.track}
      style={{ '--from': share(from), '--to': share(to) } as CSSProperties}
    >
      {children}
    </div>
  )
}

interface ThumbProps extends Omit<ComponentProps<'input'>, 'label'> {
  move?: (value: number) => void
  release?: (value: number) => void
}

function Thumb({ move, release, ...input }: ThumbProps) {
  const element = useRef<HTMLInputElement>(null)
  const released = useEffectEvent(() => release?.(element.current!.valueAsNumber))
  // React hears only of the moves.
  useEffect(() => {
    const { current } = element
    current!.addEventListener('change', released)
    return () => current!.removeEventListener('change', released)
  }, [])
  return (
    <input
      ref={element}
      type="range"
      data-key={useViewKey(input.name)}
      onChange={({ target }) => move?.(target.valueAsNumber)}
      {...input}
    />
  )
}
