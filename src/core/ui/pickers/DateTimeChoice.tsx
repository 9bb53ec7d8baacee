import type { ComponentProps } from 'react'
import { t } from '../../translations/texts'
import { FieldFrame } from '../fields/FieldFrame'
import { useViewKey } from '../viewKey'
import { Calendar } from './Calendar'

interface Props extends ComponentProps<typeof Calendar> {
  withTime?: boolean
}

/** A day, and with it a time if that is asked for: a change of one leaves the other. */
export function DateTimeChoice({ value, onChange, withTime = false, ...bounds }: Props) {
  const key = useViewKey(withTime ? 'date_time_picker' : 'date_picker')
  const chooseDay = (day: Date) => {
    const chosen = new Date(day)
    const time = value ?? (withTime && new Date())
    if (time) chosen.setHours(time.getHours(), time.getMinutes())
    onChange(chosen)
  }
  const chooseTime = (time: string) => {
    const [hours, minutes] = time.split(':').map(Number)
    if (hours === undefined || minutes === undefined) return
    const chosen = new Date(value ?? Date.now())
    chosen.setHours(hours, minutes, 0, 0)
    onChange(chosen)
  }
  return (
    <>
      <Calendar data-key={key} value={value} onChange={chooseDay} {...bounds} />
      {withTime && (
        <div style={{ marginTop: 12 }}>
          <FieldFrame label={t('core.common.time')} message={null}>
            {(described) => (
              <input
                type="time"
                {...described}
                // "09:30", whatever the language: the control writes it as the phone does.
                value={value?.toTimeString().slice(0, 5) ?? ''}
                onChange={({ target }) => chooseTime(target.value)}
              />
            )}
          </FieldFrame>
        </div>
      )}
    </>
  )
}
