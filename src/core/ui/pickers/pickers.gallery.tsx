import { delay, of } from 'rxjs'
import type { Examples } from '../../../gallery/examples'
import { ShownSheet } from '../../../gallery/ShownSheet'
import { Field } from '../fields/field'
import { InlineDateField } from '../fields/InlineDateField'
import { PickerField } from '../fields/PickerField'
import { commentsPickerSheet } from './commentsSheet'
import { cropPhotoSheet } from './cropPhotoSheet'
import { dateTimePickerSheet } from './dateSheet'
import { type PickerArguments, pickerSheet } from './pickerSheet'

const towns = ['Münster', 'Osnabrück', 'Bad Iburg', 'Lengerich', 'Hamm', 'Ahlen'].map((name, code) => ({ code, name }))
const town = {
  title: () => 'Stadt',
  id: ({ code }: (typeof towns)[number]) => code,
  label: ({ name }: (typeof towns)[number]) => name,
  name: 'gallery_town_tap',
  itemType: 'Town',
}
const whole = pickerSheet({ ...town, items: () => of(towns) })
const loading = pickerSheet({ ...town, items: () => of(towns).pipe(delay(1e9)) })
const search = pickerSheet({
  ...town,
  search: async (text) => towns.filter(({ name }) => name.toLowerCase().includes(text.toLowerCase())),
})

const face = '<circle cx="300" cy="180" r="90" fill="#f8c9ab"/><path d="M120 450a180 160 0 0 1 360 0z" fill="#0c479d"/>'
const drawn = `<svg xmlns="http://www.w3.org/2000/svg" width="600" height="450"><path fill="#b1d3ff" d="M0 0h600v450H0z"/>${face}</svg>`
const photo = new Blob([drawn], { type: 'image/svg+xml' })

export default {
  'Picker field': (
    <PickerField
      label="Stadt"
      field={new Field<(typeof towns)[number] | null>(towns[0]!)}
      text={town.label}
      choose={async () => towns[1]}
    />
  ),
  'Picker sheet': <ShownSheet of={whole} args={{ selected: 1, clearable: true } as PickerArguments} />,
  'Picker sheet, loading': <ShownSheet of={loading} args={{}} />,
  'Picker sheet with a search': <ShownSheet of={search} args={{}} />,
  'Date and time sheet': (
    <ShownSheet of={dateTimePickerSheet} args={{ clearable: true, initialDate: new Date(2026, 2, 14, 9, 30) }} />
  ),
  'Comments sheet': <ShownSheet of={commentsPickerSheet} args={{ initialText: 'Sehr freundlich' }} />,
  'Photo, to be cut': <ShownSheet of={cropPhotoSheet} args={{ photo, side: 160 }} />,
  'Date with its calendar': (
    <InlineDateField
      label="Geburtsdatum"
      field={new Field<Date | null>(new Date(1988, 2, 14))}
      firstDate={new Date(1900, 0, 1)}
      lastDate={new Date()}
    />
  ),
  'Date and time with their calendar': (
    <InlineDateField
      label="Abholung"
      field={new Field<Date | null>(new Date(2026, 11, 24, 9, 30))}
      withTime
      firstDate={new Date(2026, 0, 1)}
      lastDate={new Date(2027, 11, 31)}
    />
  ),
} satisfies Examples
