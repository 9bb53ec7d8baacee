import { useState } from 'react'
import type { Examples } from '../../../gallery/examples'
import { ChoiceRow } from './ChoiceRow'
import { DateRangeDropdown } from './DateRangeDropdown'
import { DateRange } from './dateRange'
import { Field } from './field'
import { ListField } from './ListField'
import { SelectField } from './SelectField'
import { RangeSlider, Slider } from './Slider'
import { SwitchRow } from './SwitchRow'
import { ValueStepper } from './ValueStepper'

const months = [1, 3, 12].map((value) => ({ value, label: `Die letzten ${value} Monate` }))
const [on, off, waiting] = [new Field(true), new Field(false), new Field(true)]
const [month, answer] = [new Field(3), new Field<readonly string[]>(['1'])]

function Sliders() {
  const [quantity, setQuantity] = useState(1)
  const [kilometres, setKilometres] = useState({ start: 5, end: 20 } as { start: number | null; end: number | null })
  return (
    <>
      <ValueStepper value={quantity} min={1} max={5} onChange={setQuantity} name="gallery_stepper" />
      <Slider label="Menge" value={quantity} min={1} max={5} onChange={setQuantity} />
      <RangeSlider label="Entfernung" value={kilometres} min={0} max={50} onChange={setKilometres} />
    </>
  )
}

export default {
  Switches: (
    <>
      <SwitchRow field={on}>Push-Nachrichten</SwitchRow>
      <br />
      <SwitchRow field={off} align="start">
        Informationen über Angebote und Gewinnspiele, die zu Dir passen
      </SwitchRow>
      <br />
      <SwitchRow field={waiting} busy>
        Wird gespeichert
      </SwitchRow>
    </>
  ),
  'Stepper and sliders': <Sliders />,
  'One of a few': (
    <>
      <SelectField label="Zeitraum" field={month} options={months} />
      <ListField
        mark="radio"
        label="Ja oder nein"
        field={answer}
        options={[
          { value: '1', label: 'Ja' },
          { value: '0', label: 'Nein' },
        ]}
      />
    </>
  ),
  'A period': (
    <>
      <DateRangeDropdown range={new DateRange({ type: 'last30Days' })} />
      <br />
      <DateRangeDropdown range={new DateRange({ type: 'custom' })} />
    </>
  ),
  'Rows to choose from': (
    <>
      <ChoiceRow selected onClick={() => {}}>
        Deutschland
      </ChoiceRow>
      <ChoiceRow selected={false} onClick={() => {}}>
        Saint Helena, Ascension und Tristan da Cunha
      </ChoiceRow>
      <ChoiceRow mark="box" selected onClick={() => {}}>
        Waschanlage
      </ChoiceRow>
      <ChoiceRow mark="box" selected={false} onClick={() => {}}>
        Bistro
      </ChoiceRow>
    </>
  ),
} satisfies Examples
