import { useState } from 'react'
import { createRoot } from 'react-dom/client'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { Field } from './field'
import { ListField } from './ListField'
import { SelectField } from './SelectField'
import { type Range, RangeSlider } from './Slider'
import { SwitchRow } from './SwitchRow'
import { ValueStepper } from './ValueStepper'

const options = [1, 3].map((value) => ({ value, label: `${value} Monate` }))
const [messages, answer, period] = [new Field(false), new Field<readonly string[]>([]), new Field(3)]
const released: Range[] = []

function Choices() {
  const [count, setCount] = useState(4)
  const [range, setRange] = useState<Range>({ start: null, end: 90 })
  return (
    <>
      <SwitchRow field={messages}>Nachrichten</SwitchRow>
      <ValueStepper value={count} min={0} max={5} onChange={setCount} name="count" />
      <RangeSlider
        label="Umkreis"
        min={0}
        max={50}
        value={range}
        onChange={setRange}
        onRelease={(range) => released.push(range)}
      />
      <SelectField label="Zeitraum" field={period} options={options} />
      <ListField label="Wieder?" field={answer} options={[{ value: '1', label: 'Ja' }]} />
    </>
  )
}

test('each choice is found by its words and made by keyboard alone', async () => {
  createRoot(document.body.appendChild(document.createElement('div'))).render(<Choices />)
  const push = page.getByRole('switch', { name: 'Nachrichten' })
  await expect.element(push).toBeVisible()
  await userEvent.tab()
  await expect.element(push).toHaveFocus()
  await userEvent.keyboard(' ')
  expect(messages.value).toBe(true)

  await userEvent.keyboard('{Tab}{Tab}{Enter}')
  await expect.element(page.getByRole('status')).toHaveTextContent('5')
  await expect.element(page.getByRole('button', { name: 'Mehr' })).toBeDisabled()

  const end = page.getByRole('slider', { name: 'Umkreis, bis' })
  await expect.element(end).toHaveValue('50')
  ;(end.element() as HTMLElement).focus()
  await userEvent.keyboard('{ArrowLeft}')
  await expect.element(end).toHaveValue('49')
  expect(released).toEqual([{ start: 0, end: 49 }])

  await page.getByRole('combobox', { name: 'Zeitraum' }).selectOptions('1 Monate')
  expect(period.value).toBe(1)

  await userEvent.keyboard('{Tab}{Tab}{Enter}')
  expect(answer.value).toEqual(['1'])
  await expect.element(page.getByRole('radio', { name: 'Ja', checked: true })).toBeVisible()
  await userEvent.keyboard('{Enter}')
  expect(answer.value).toEqual([])
})

test('the words of a switch belong to it, though one of them opens something', async () => {
  const terms = new Field(false)
  const open = vi.fn()
  createRoot(document.body.appendChild(document.createElement('div'))).render(
    <SwitchRow field={terms}>
      <button type="button" onClick={open}>
        Bedingungen
      </button>
      <span>gelesen</span>
    </SwitchRow>,
  )
  const agree = page.getByRole('switch', { name: 'Bedingungen gelesen' })
  await page.getByText('gelesen', { exact: true }).click()
  await expect.element(agree).toBeChecked()
  expect(open).not.toHaveBeenCalled()
  await page.getByRole('button', { name: 'Bedingungen' }).click()
  expect([open.mock.calls.length, terms.value]).toEqual([1, true])
})
