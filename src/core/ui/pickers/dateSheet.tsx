import { formatDate, formatDateTime } from '../../format/dates'
import { VyrScreenModel } from '../screens/screenModel'
import { defineSheet } from '../screens/sheet'
import { DateTimeChoice } from './DateTimeChoice'
import type { DatePickerSheetArgs } from './sheets'

class DateSheetModel extends VyrScreenModel {
  value: Date | null

  constructor({ initialDate = null }: DatePickerSheetArgs) {
    super()
    this.value = initialDate
  }

  readonly choose = (value: Date) => {
    this.value = value
    this.changed()
  }
}

const sheetOf = (withTime: boolean) =>
  defineSheet<DatePickerSheetArgs, Date | null, DateSheetModel>({
    model: (args) => new DateSheetModel(args),
    title: ({ title = '' }, { value }) => (value ? (withTime ? formatDateTime : formatDate)(value) : title),
    clear: (_, { clearable }, close) => (clearable ? () => close(null) : undefined),
    done: ({ value }, close) => ({ enabled: true, run: () => close(value) }),
    body: ({ model, args: { firstDate, lastDate } }) => (
      <DateTimeChoice
        value={model.value}
        onChange={model.choose}
        withTime={withTime}
        firstDate={firstDate}
        lastDate={lastDate}
      />
    ),
  })

export const datePickerSheet = sheetOf(false)
export const dateTimePickerSheet = sheetOf(true)
