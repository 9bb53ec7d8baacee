import { type KeyboardEvent, useEffect, useRef } from 'react'
import type { AnalyticsItem } from '../analytics'
import { tapsAbout } from './screens/tapsAbout'
import styles from './Tabs.module.css'
import { TapArea } from './TapArea'
import { useTabPages } from './useTabPages'
import { useViewKey } from './viewKey'

export interface Tab<T extends string> {
  name: T
  text: string
  /** Under this name analytics count its taps. */
  id?: string
  /** What stands for it in its key, where that isn't its id. */
  view?: string
  /** What its taps are about, where that isn't the screen. */
  item?: AnalyticsItem
}

interface Props<T extends string> {
  label: string
  tabs: readonly Tab<T>[]
  chosen: T
  choose: (name: T) => void
}

const steps: Record<string, number> = { ArrowLeft: -1, ArrowRight: 1 }

export function Tabs<T extends string>({ label, tabs, chosen, choose }: Props<T>) {
  const strip = useRef<HTMLDivElement>(null)
  useTabPages(strip, { names: tabs.map(({ name }) => name), chosen, choose })
  // biome-ignore lint/correctness/useExhaustiveDependencies: whenever another tab is chosen
  useEffect(() => {
    const tab = strip.current?.querySelector('[aria-selected=true]')
    tab?.scrollIntoView({ block: 'nearest', inline: 'nearest' })
  }, [chosen])

  const move = ({ key }: KeyboardEvent) => {
    const at = tabs.findIndex(({ name }) => name === chosen) + (steps[key] ?? Number.NaN)
    if (!tabs[at]) return
    choose(tabs[at].name)
    strip.current?.querySelectorAll('button')[at]?.focus()
  }
  return (
    <div ref={strip} role="tablist" data-key={useViewKey('tab_bar')} aria-label={label} className={styles.tabs}>
      {tabs.map(({ name, text, id, view, item }) => (
        <TapArea
          key={name}
          role="tab"
          name={id}
          view={view}
          aria-selected={name === chosen}
          tabIndex={name === chosen ? 0 : -1}
          onClick={() => choose(name)}
          onKeyDown={move}
          {...(item && tapsAbout(item.type, item.value))}
        >
          {text}
        </TapArea>
      ))}
    </div>
  )
}
