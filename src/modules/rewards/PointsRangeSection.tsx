import { useState } from 'react'
import { firstValueFrom } from 'rxjs'
import { parseInteger } from '../../core/format/numbers'
import { formatPoints, formatPointsNumber, pointsUnit } from '../../core/format/points'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { ExpandablePanel } from '../../core/ui/ExpandablePanel'
import type { Field } from '../../core/ui/fields/field'
import { type Range, RangeSlider } from '../../core/ui/fields/Slider'
import { TextField } from '../../core/ui/fields/TextField'
import { useField } from '../../core/ui/fields/useField'
import { PointsRepository } from '../points/pointsRepository'
import styles from './PointsRangeSection.module.css'

interface Props {
  /** In points; an empty one is open. */
  start: Field<string>
  end: Field<string>
  /** What the dearest reward costs. */
  max: number
}

/** Narrows the rewards by their price, such as to what the member can afford. */
export function PointsRangeSection({ start, end, max }: Props) {
  useField(start)
  useField(end)
  const [busy, setBusy] = useState(false)
  const set = (range: Range) => {
    start.value = String(range.start ?? '')
    end.value = String(range.end ?? '')
  }
  const takeMyBalance = async () => {
    setBusy(true)
    const balance = await firstValueFrom(services.get(PointsRepository).watchBalance()).catch(() => null)
    if (balance) set({ start: 0, end: Math.min(balance.totalPointsBalance ?? 0, max) })
    setBusy(false)
  }
  const title = t('rewards.list.filters.points.title')
  const bounds = [
    { name: 'from', value: start.value },
    { name: 'to', value: end.value },
  ] as const
  const chosen = bounds
    .filter(({ value }) => value)
    .map(({ name, value }) => `${t(`core.common.${name}`)} ${formatPointsNumber(Number(value))}`)
  const isMember = services.get(VyrAuthorizationService).isAuthorized
  return (
    <ExpandablePanel
      title={title}
      shortcut={
        (chosen.length > 0 || isMember) && (
          <>
            {chosen.length > 0 && <p className={styles.chosen}>{[...chosen, pointsUnit()].join(' ')}</p>}
            {isMember && (
              <Button look="text" small name="my_balance_button" busy={busy} onClick={takeMyBalance}>
                {t('rewards.list.filters.points.balance')}
              </Button>
            )}
          </>
        )
      }
    >
      <div className={styles.range}>
        <RangeSlider
          label={title}
          name="range_slider"
          min={0}
          max={max}
          value={{ start: parseInteger(start.value), end: parseInteger(end.value) }}
          say={(end) => (end === null ? t('core.filters.range.empty') : formatPoints(end))}
          onChange={set}
        />
        <TextField kind="digits" label={t('core.common.from')} field={start} />
        <TextField kind="digits" label={t('core.common.to')} field={end} />
      </div>
    </ExpandablePanel>
  )
}
