import { formatDate, formatDateTime, formatTime } from '../../format/dates'
import { t } from '../../translations/texts'
import { FieldFrame } from '../fields/FieldFrame'
import { VyrScreenModel } from '../screenModel'
import { defineSheet } from '../sheet'
import { Calendar } from './Calendar'
import type { DatePickerSheetArgs } from './sheets'

class DateSheetModel extends VyrScreenModel {
  value: Date | null

  constructor({ initialDate = null }: DatePickerSheetArgs) {
    super()
    this.value = initialDate
  }

  /** The time stays. */
  chooseDay(day: Date) {
    const { value } = this
    this.value = new Date(day)
    if (value) this.value.setHours(value.getHours(), value.getMinutes())
    this.changed()
  }

  chooseTime(time: string) {
    const [hours, minutes] = time.split(':').map(Number)
    if (hours === undefined || minutes === undefined) return
    this.value = new Date(this.value ?? Date.now())
    this.value.setHours(hours, minutes, 0, 0)
    this.changed()
  }
}

const sheetOf = (withTime: boolean) =>
  defineSheet<DatePickerSheetArgs, Date | null, DateSheetModel>({
    model: (args) => new DateSheetModel(args),
    title: ({ title = '' }, { value }) => (value ? (withTime ? formatDateTime : formatDate)(value) : title),
    clear: (_, { clearable }, close) => (clearable ? () => close(null) : undefined),
    done: ({ value }, close) => ({ enabled: true, run: () => close(value) }),
    body: ({ model, args }) => (
      <>
        <Calendar
          value={model.value}
          firstDate={args.firstDate}
          lastDate={args.lastDate}
          onChange={(day) => model.chooseDay(day)}
        />
        {withTime && (
          <FieldFrame label={t('core.common.time')} message={null}>
            {(described) => (
              <input
                type="time"
                {...described}
                value={model.value ? formatTime(model.value) : ''}
                onChange={({ target }) => model.chooseTime(target.value)}
              />
            )}
          </FieldFrame>
        )}
      </>
    ),
  })

export const datePickerSheet = sheetOf(false)
export const dateTimePickerSheet = sheetOf(true)
