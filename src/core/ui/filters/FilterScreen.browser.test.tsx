import { createRoot } from 'react-dom/client'
import { of } from 'rxjs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { type DatabaseQuery, equalTo } from '../../database/query'
import { NavigationService } from '../../navigation/navigationService'
import { services } from '../../services'
import { ScreenView } from '../screens/ScreenView'
import { dateSection } from './dateSection'
import { FilterButton } from './FilterButton'
import { FilterScreen } from './FilterScreen'
import { activeCount, filter, filterQuery, type ListFilter, type ListFilterSection } from './listFilter'
import { optionsSection } from './optionsSection'
import { sortSection } from './sortSection'

let root = createRoot(document.body)
beforeEach(() => {
  root = createRoot(document.body.appendChild(document.createElement('div')))
  services.lazy(NavigationService, () => ({ back: () => {} }) as unknown as NavigationService)
})
afterEach(() => root.unmount())

const options = ['SALE', 'BONUS'].map((value) => ({ value, label: value, selected: false }))
const usual: ListFilter = {
  name: 'TestFilter',
  baseQuery: { limit: 9 },
  sections: [
    sortSection('Sorts', 'core.filters.sorts.title', [
      { label: 'core.filters.sorts.date_desc', sort: [['date', 'desc']] },
      { label: 'core.filters.sorts.date_asc', sort: [['date', 'asc']] },
    ]),
    dateSection('Date', 'transactions.list.filters.date.title'),
    optionsSection({
      name: 'Type',
      title: 'transactions.list.filters.type.title',
      property: 'type',
      options: () => of(options),
    }),
  ],
}

function show(shown: ListFilter) {
  const answers: (readonly ListFilterSection[])[] = []
  root.render(
    <ScreenView
      route={filter}
      screen={FilterScreen as never}
      args={{ filter: shown } as never}
      close={(answer) => answers.push(answer!)}
      canGoBack
    />,
  )
  return answers
}
const button = (name: string | RegExp) => page.getByRole('button', { name })

test('what the member chooses narrows and sorts the list, is counted, and is still there the next time', async () => {
  const counted: DatabaseQuery[] = []
  const answers = show({
    ...usual,
    async count(query) {
      counted.push(query)
      return query.filter ? 3 : 12
    },
  })
  await expect.element(button('Übernehmen (12)')).toBeVisible()
  await page.getByRole('radio', { name: 'Datum aufsteigend' }).click()
  await page.getByRole('combobox').selectOptions('Heute')
  await page.getByRole('checkbox', { name: 'BONUS' }).click()
  await button('Übernehmen (3)').click()

  const chosen = { ...usual, sections: answers[0]! }
  expect(activeCount(usual)).toBe(0)
  expect(activeCount(chosen)).toBe(2)
  expect(filterQuery(chosen)).toEqual(counted.at(-1))
  expect(filterQuery(chosen)).toMatchObject({ limit: 9, sort: [['date', 'asc']] })

  root.unmount()
  root = createRoot(document.body.appendChild(document.createElement('div')))
  const again = show(chosen)
  await expect.element(page.getByRole('radio', { name: 'Datum aufsteigend' })).toBeChecked()
  await expect.element(page.getByRole('checkbox', { name: 'BONUS' })).toBeChecked()
  await button('Zurücksetzen').click()
  await expect.element(page.getByRole('combobox')).toHaveValue('0')
  await button('Übernehmen').click()
  expect(filterQuery({ ...usual, sections: again[0]! })).toEqual(filterQuery(usual))
})

test('a page that shows a part of the list has only that counted, and narrows the whole list', async () => {
  const count = vi.fn(async () => 1)
  const pushForResult = vi.fn(async (_: unknown, { filter }: { filter: ListFilter }) => {
    await filter.count!(filterQuery(filter), filter.sections)
    return filter.sections
  })
  services.lazy(NavigationService, () => ({ pushForResult }) as unknown as NavigationService)
  const apply = vi.fn()
  root.render(<FilterButton filter={{ ...usual, count }} apply={apply} within={{ filter: equalTo('type', 'SALE') }} />)
  await button('Filter').click()
  await expect.poll(() => apply.mock.calls).toEqual([[{ ...usual, count }]])
  expect(count).toHaveBeenCalledWith(expect.objectContaining({ filter: expect.anything(), limit: 9 }), usual.sections)
})

test('a count that fails leaves the way to the list open', async () => {
  const answers = show({ ...usual, count: () => Promise.reject(new Error('No database')) })
  await button(/^Übernehmen$/).click()
  expect(answers).toHaveLength(1)
})
