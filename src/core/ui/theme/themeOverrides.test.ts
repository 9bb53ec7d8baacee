import { expect, test } from 'vitest'
import { overrideTheme } from './themeOverrides'

const set = (code: string, value: string) => overrideTheme([{ code, value }])

test.each([
  ['#FF0000', '#ff0000'],
  ['#80FF0000', '#ff000080'],
  ['rgba(0, 128, 255, 0.5)', 'rgba(0,128,255,0.5)'],
  // What can't be read leaves the built-in colour.
  ['#FFF', '#0c479d'],
  ['rgba(0, 128, 255)', '#0c479d'],
  ['red', '#0c479d'],
])('the colour %s becomes %s, in its own definition alone', (value, expected) => {
  const { primaryBrand } = set('lightTheme.color.primaryBrand', value).colors
  expect(primaryBrand).toEqual({ light: expected, lightContrast: '#0c479d', dark: '#ff960c', darkContrast: '#ff960c' })
})

test.each([
  ['space.medium', '30', 'spacing', 'medium', 22],
  ['inset.smallest', '-20', 'insets', 'smallest', 0],
  ['radius.small', '30', 'radii', 'small', 14],
  ['border.large', 'thick', 'borders', 'large', 4],
  ['border.large', '', 'borders', 'large', 4],
  ['inset.extra', '5', 'insets', 'extra', 2],
] as const)('%s %s stays near the built-in size', (code, value, kind, step, expected) => {
  expect((set(code, value).dimensions[kind] as Record<string, number>)[step]).toBe(expected)
})

test.each([
  ['font(40,50)', 20, 30],
  ['font(15, 20)', 15, 20],
  ['font(15)', 16, 24],
  ['40,50', 16, 24],
])('the font %s has a size of %d and lines of %d', (value, size, lineHeight) => {
  expect(set('font.bodyRegular', value).textStyles.bodyRegular).toMatchObject({ size, lineHeight })
})
