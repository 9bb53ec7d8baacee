import { delay, of } from 'rxjs'
import type { Examples } from '../../../gallery/examples'
import { sheet } from '../../navigation/route'
import { Field } from '../fields/field'
import { InlineDateField } from '../fields/InlineDateField'
import { PickerField } from '../fields/PickerField'
import { SheetView } from '../SheetView'
import type { SheetScreen } from '../sheet'
import { commentsPickerSheet } from './commentsSheet'
import { dateTimePickerSheet } from './dateSheet'
import { type PickerArguments, pickerSheet } from './pickerSheet'

const towns = ['Münster', 'Osnabrück', 'Bad Iburg', 'Lengerich', 'Hamm', 'Ahlen'].map((name, code) => ({ code, name }))
const town = {
  title: () => 'Stadt',
  id: ({ code }: (typeof towns)[number]) => code,
  label: ({ name }: (typeof towns)[number]) => name,
  name: 'gallery_town_tap',
}
const whole = pickerSheet({ ...town, items: () => of(towns) })
const loading = pickerSheet({ ...town, items: () => of(towns).pipe(delay(1e9)) })
const search = pickerSheet({
  ...town,
  search: async (text) => towns.filter(({ name }) => name.toLowerCase().includes(text.toLowerCase())),
})

const Shown = <A, R>({ of: { sheet: view }, args }: { of: SheetScreen<A, R>; args: A }) => (
  <div style={{ position: 'relative', height: 560, margin: '0 -16px' }}>
    <SheetView kind={sheet('gallery', { draggable: false })} sheet={view as never} args={args} close={() => {}} />
  </div>
)

export default {
  'Picker field': (
    <PickerField
      label="Stadt"
      field={new Field<(typeof towns)[number] | null>(towns[0]!)}
      text={town.label}
      choose={async () => towns[1]}
    />
  ),
  'Picker sheet': <Shown of={whole} args={{ selected: 1, clearable: true } as PickerArguments} />,
  'Picker sheet, loading': <Shown of={loading} args={{}} />,
  'Picker sheet with a search': <Shown of={search} args={{}} />,
  'Date and time sheet': (
    <Shown of={dateTimePickerSheet} args={{ clearable: true, initialDate: new Date(2026, 2, 14, 9, 30) }} />
  ),
  'Comments sheet': <Shown of={commentsPickerSheet} args={{ initialText: 'Sehr freundlich' }} />,
  'Date with its calendar': (
    <InlineDateField
      label="Geburtsdatum"
      field={new Field<Date | null>(new Date(1988, 2, 14))}
      firstDate={new Date(1900, 0, 1)}
      lastDate={new Date()}
    />
  ),
} satisfies Examples
