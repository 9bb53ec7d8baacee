import { expect, test } from 'vitest'
import type { CmsNavigationItem } from '../cms/navigations'
import { listSections } from './homeSections'

const item = (alias: string, order: number | null, code = ''): CmsNavigationItem => ({
  alias,
  name: null,
  order,
  properties: [],
  children: [],
  property: () => code,
})
const keys = (items: CmsNavigationItem[], isMember = true, hasCard = true) =>
  listSections({ items }, hasCard, isMember).map(({ key }) => key)

test('the editors decide what home shows: each section once, several carousels, and nothing for a newer app', () => {
  const items = [
    item('coupons', 3),
    item('carousel', 2, 'summer'),
    item('carousel', 4, 'winter'),
    item('carousel', 5, 'summer'),
    item('coupons', 6),
    item('weather', 1),
    item('recognition', null),
  ]
  expect(keys(items)).toEqual(['recognition', 'carousel_summer', 'coupons', 'carousel_winter'])
  expect(keys(items, false)).toEqual(['carousel_summer', 'carousel_winter'])
})

test('what needs a loyalty card waits for one', () => {
  const items = [item('stamps', 1), item('external_offers', 2), item('surveys', 3)]
  expect(keys(items)).toEqual(['stamps', 'external_offers', 'surveys'])
  expect(keys(items, true, false)).toEqual(['surveys'])
})

test('without the editors the app brings its own sections, for a guest the way to the pump among them', () => {
  const standard = (isMember: boolean) => listSections(null, true, isMember).map(({ key }) => key)
  expect(standard(false)).toEqual(['connectivity', 'update', 'refueling'])
  expect(standard(true)).toContain('recognition')
})
