import '../../../../assets/out/theme.css'
import './base.css'
import { Subject } from 'rxjs'
import { expect, test } from 'vitest'
import { CmsConfiguration } from '../../configuration'
import { DatabaseService } from '../../database/database'
import { services } from '../../services'
import { watchCmsTheme } from './cmsTheme'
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

test('a theme that the editors take back at once doesn’t come behind', async () => {
  const themes = new Subject<unknown>()
  services.lazy(CmsConfiguration, () => new CmsConfiguration({ themeEnabled: true }))
  services.lazy(DatabaseService, () => ({ watchById: () => themes }) as unknown as DatabaseService)
  watchCmsTheme()
  const shown = () => document.getElementById('cmsTheme')?.textContent ?? ''
  const theme = { items: [{ code: 'lightTheme.color.error', value: '#FF0000' }] }
  themes.next(theme)
  await expect.poll(shown).toContain('#ff0000')
  themes.next(theme)
  themes.next(null)
  await new Promise((resolve) => setTimeout(resolve, 50))
  expect(shown()).toBe('')
})
