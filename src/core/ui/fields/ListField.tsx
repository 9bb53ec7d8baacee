import type { ComponentProps } from 'react'
import { t } from '../../translations/texts'
import { tapsAbout } from '../screens/tapsAbout'
import { useViewKey } from '../viewKey'
import { ChoiceGroup } from './ChoiceGroup'
import { ChoiceRow } from './ChoiceRow'
import type { Field } from './field'
import { useField } from './useField'

interface Props {
  /** What is chosen: one value, or several where the rows have boxes. */
  field: Field<readonly string[]>
  options: readonly { value: string; label: string }[]
  /** For those who can't see what the rows belong to. */
  label: string
  mark?: ComponentProps<typeof ChoiceRow>['mark']
  /** The words of a first row that takes the choice back; false: one of the others must stay chosen. */
  none?: string | false
  /** Under this name analytics count the taps on rows, and as this kind of item the row itself. */
  name?: string
  itemType?: string
  /** What stands for all of it in its key. */
  view?: string
}

/**
 * All choices in view; without a row for none, a second tap takes one back. A value that none of them stands for stays until
 * the member chooses another.
 */
export function ListField({ field, options, label, mark = 'one', none, name, itemType = '', view = 'list' }: Props) {
  useField(field)
  const key = useViewKey(view)
  const several = mark === 'box'
  const tap = (value: string) => {
    const isBack = none === undefined && field.value.includes(value)
    const chosen = new Set(several ? field.value : [])
    if (isBack) chosen.delete(value)
    else chosen.add(value)
    const listed = options.map((option) => option.value)
    // In the order of the list, however they were tapped.
    field.value = [...listed.filter((one) => chosen.has(one)), ...[...chosen].filter((one) => !listed.includes(one))]
  }
  const row = { mark, name }
  return (
    <ChoiceGroup field={field} label={label} several={several} data-key={key}>
      {none && (
        <ChoiceRow
          {...row}
          selected={!field.value.length}
          onClick={() => {
            field.value = []
          }}
        >
          {none}
        </ChoiceRow>
      )}
      {options.map(({ value, label }) => (
        <ChoiceRow
          key={value}
          {...row}
          selected={field.value.includes(value)}
          invalid={several && field.message !== null}
          onClick={() => tap(value)}
          {...(itemType && tapsAbout(itemType, value))}
        >
          {label}
        </ChoiceRow>
      ))}
      {!options.length && !none && <p>{t('core.common.empty')}</p>}
    </ChoiceGroup>
  )
}
