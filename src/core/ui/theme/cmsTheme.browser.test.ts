import '../../../../assets/out/theme.css'
import './base.css'
import { expect, test } from 'vitest'
import { overridesCss } from './themeOverrides'
import { showCmsTheme } from './themeStyle'

test('the browser’s bar follows the editors’ background, and takes the built-in one again without it', () => {
  const bar = document.head.appendChild(document.createElement('meta'))
  bar.name = 'theme-color'
  const builtIn = getComputedStyle(document.documentElement).getPropertyValue('--background')
  showCmsTheme(':root { --background: #123456 }')
  expect(bar.content).toBe('#123456')
  showCmsTheme('')
  expect(bar.content).toBe(builtIn)
})

test.each([
  ['primaryBrand', 'clientColor14', '#ff0000'],
  ['barrier', 'veil', '#ff0000'],
  ['onPrimaryBrand', 'onHero', '#ff0000'],
  ['skeleton1', 'bone', '#ff0000'],
  ['success', 'ok', '#ff0000'],
  ['secondaryBrand', 'alert', '#d6000e'],
])('where the editors set %s, %s is %s', (token, shade, colour) => {
  showCmsTheme(overridesCss([{ code: `lightTheme.color.${token}`, value: '#FF0000' }]))
  expect(getComputedStyle(document.documentElement).getPropertyValue(`--${shade}`)).toBe(colour)
  showCmsTheme('')
})
