import { formatNumber, parseInteger } from '../../format/numbers'
import { TapArea, type TapAreaProps } from '../TapArea'
import { ChoiceGroup } from './ChoiceGroup'
import type { Field } from './field'
import styles from './ScaleField.module.css'
import { useField } from './useField'

interface Props {
  /** Holds the chosen number as text, or nothing. */
  field: Field<string>
  label: string
  name?: string
  /** All numbers in one row, unless the text is large. */
  inRow?: boolean
  /** What else the button of a number has, such as its key. */
  cell?: (number: number) => TapAreaProps
}

/** How likely, from 0 to 10. A second tap on the chosen number takes it back. */
export function ScaleField({ field, label, name, inRow, cell }: Props) {
  useField(field)
  const chosen = parseInteger(field.value)
  return (
    <div className={styles.place}>
      <ChoiceGroup field={field} label={label} className={`${styles.scale} ${inRow ? styles.inRow : ''}`}>
        {Array.from({ length: 11 }, (_, number) => {
          const told = { role: 'radio', 'aria-checked': number === chosen }
          return (
            <TapArea
              key={formatNumber(number)}
              name={name}
              {...told}
              {...cell?.(number)}
              onClick={() => {
                field.value = number === chosen ? '' : formatNumber(number)
              }}
            >
              {number}
            </TapArea>
          )
        })}
      </ChoiceGroup>
    </div>
  )
}
