import '../../../../assets/out/theme.css'
import { expect, test } from 'vitest'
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
