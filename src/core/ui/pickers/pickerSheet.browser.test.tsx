import { createRoot } from 'react-dom/client'
import { BehaviorSubject, of } from 'rxjs'
import { afterEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { sheet } from '../../navigation/route'
import { SheetView } from '../screens/SheetView'
import { type Picker, type PickerArguments, pickerSheet } from './pickerSheet'

const root = () => createRoot(document.body.appendChild(document.createElement('div')))
let shown = root()
afterEach(() => {
  shown.unmount()
  shown = root()
})

const town = {
  title: () => 'Stadt',
  id: (name: string) => name,
  label: (name: string) => name,
  name: 'town_tap',
  itemType: 'Town',
}

function show(picker: Partial<Picker<string, PickerArguments, unknown>>, args: PickerArguments = {}) {
  shown.unmount()
  shown = root()
  const answers: unknown[] = []
  const view = pickerSheet<string, PickerArguments, unknown>({ ...town, delay: 0, ...picker }).sheet
  shown.render(
    <SheetView kind={sheet('town')} sheet={view as never} args={args} close={(answer) => answers.push(answer)} />,
  )
  return answers
}

test('a search never shows older results over newer ones, nor results for a text that was cleared', async () => {
  const answer = new Map<string, (found: string[]) => void>()
  show({ search: (text) => new Promise((resolve) => answer.set(text, resolve)) })
  const input = page.getByRole('searchbox', { name: 'Suchen' })

  await input.fill('M')
  await expect.poll(() => answer.has('M')).toBe(true)
  await input.fill('Mü')
  await expect.poll(() => answer.has('Mü')).toBe(true)
  answer.get('Mü')!(['Münster'])
  answer.get('M')!(['Mannheim', 'Münster'])
  await expect.element(page.getByRole('radio', { name: 'Münster' })).toBeVisible()
  await expect.element(page.getByRole('radio', { name: 'Mannheim' })).not.toBeInTheDocument()

  await input.fill('')
  await expect.element(page.getByRole('radio')).not.toBeInTheDocument()
})

test('a choice is made by keyboard, and a choice that the list no longer has is none', async () => {
  const answers = show({ items: () => of(['Hamm', 'Münster']) }, { selected: 'Köln', clearable: true })
  await expect.element(page.getByRole('dialog', { name: 'Stadt' })).toBeVisible()
  await expect.element(page.getByRole('radio', { checked: true })).not.toBeInTheDocument()
  await page.getByRole('button', { name: 'Löschen' }).click()
  await expect.poll(() => answers).toEqual([null])

  const others = show({ items: () => of(['Hamm', 'Münster']) })
  const first = page.getByRole('radio', { name: 'Hamm' })
  await expect.element(first).toBeVisible()
  first.element().focus()
  await userEvent.keyboard('{Tab}{Enter}')
  await expect.poll(() => others).toEqual(['Münster'])
})

test.each<[string, () => Promise<unknown>, answer: string | undefined]>([
  ['a second tap', () => page.getByRole('radio', { name: 'Münster' }).click(), 'Hamm'],
  ['Escape', () => userEvent.keyboard('{Escape}'), 'Hamm'],
  ['"Cancel"', () => page.getByRole('button', { name: 'Abbrechen' }).click(), undefined],
])('the first tap settles the answer, and after %s the sheet gives just that', async (_, then, answer) => {
  // A busy machine may take long to the second one.
  const delay = answer ? 1000 : 60_000
  const answers = show({ items: () => of(['Hamm', 'Münster']), delay }, { clearable: true })
  await page.getByRole('radio', { name: 'Hamm' }).click()
  await then()
  await expect.element(page.getByRole('radio', { name: 'Hamm' })).toBeChecked()
  await expect.poll(() => answers[0] === answer && answers.length > 0).toBe(true)
})

test('what the member adds where there was nothing to choose from is chosen', async () => {
  const towns = new BehaviorSubject<readonly string[]>([])
  const answers = show({ items: () => towns, confirm: { mark: () => 'radio', answer: ([town]) => town } })
  await expect.element(page.getByText('Es tut uns leid. Derzeit ist nichts verfügbar.')).toBeVisible()
  towns.next(['Hamm'])
  await expect.element(page.getByRole('radio', { name: 'Hamm' })).toBeVisible()
  await page.getByRole('button', { name: 'Fertig' }).click()
  await expect.poll(() => answers).toEqual(['Hamm'])
})

test('several choices count once they are confirmed, in the order of the list, and a tap takes one back', async () => {
  const answers = show(
    {
      items: () => of(['Ahlen', 'Hamm', 'Münster']),
      confirm: { mark: () => 'box', answer: (towns) => towns.join() },
    },
    { selected: ['Münster', 'Köln'] },
  )
  const done = page.getByRole('button', { name: 'Fertig' })
  await page.getByRole('checkbox', { name: 'Münster' }).click()
  await done.click()
  await expect.element(page.getByText('Dieses Feld ist erforderlich')).toBeVisible()
  await page.getByRole('checkbox', { name: 'Münster' }).click()
  await page.getByRole('checkbox', { name: 'Ahlen' }).click()
  expect(answers).toEqual([])
  await done.click()
  await expect.poll(() => answers).toEqual(['Ahlen,Münster'])
})
