import '../../assets/out/theme.css'
import '../core/ui/theme/base.css'
// Without it only what lies on the first screen is looked at.
import './gallery.css'
import axe from 'axe-core'
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { cdp, page } from 'vitest/browser'
import { Gallery, prepareGallery } from './Gallery'

const root = createRoot(document.body.appendChild(document.createElement('main')))

beforeAll(async () => {
  const settings = document.createElement('script')
  settings.src = '/settings.js'
  document.head.append(settings)
  await new Promise((loaded) => settings.addEventListener('load', loaded))
  prepareGallery()
  flushSync(() => root.render(<Gallery />))
})
afterAll(async () => {
  root.unmount()
  // The next file's tests run in the same browser tab.
  await cdp().send('Emulation.setEmulatedMedia', { features: [] })
})

test('every example shows', () => {
  expect(document.querySelectorAll('figure').length).toBeGreaterThan(0)
  const broken = [...document.querySelectorAll('[data-broken]')]
  expect(broken.map(({ parentElement }) => parentElement?.textContent)).toEqual([])
})

test.each([
  ['light', 'no-preference'],
  ['light', 'more'],
  ['dark', 'no-preference'],
  ['dark', 'more'],
])('every view can be used by all, in the %s, contrast: %s', async (scheme, contrast) => {
  await cdp().send('Emulation.setEmulatedMedia', {
    features: [
      { name: 'prefers-color-scheme', value: scheme },
      { name: 'prefers-contrast', value: contrast },
      { name: 'prefers-reduced-motion', value: 'reduce' },
    ],
  })
  const { violations, incomplete } = await axe.run(document.body, {
    // These speak of a whole page.
    rules: {
      region: { enabled: false },
      'page-has-heading-one': { enabled: false },
      'heading-order': { enabled: false },
      'landmark-unique': { enabled: false },
    },
  })
  const found = violations.flatMap(({ id, nodes }) =>
    nodes.map(({ target, failureSummary }) => `${id}: ${target} ${failureSummary}`),
  )
  // Words in the very colour of their ground it only leaves for somebody to look at.
  const unseen = incomplete
    .flatMap(({ nodes }) => nodes)
    .filter(({ any }) => any.some(({ data }) => data?.messageKey === 'equalRatio'))
  expect([...found, ...unseen.map(({ html }) => html)]).toEqual([])
})

test('with text twice as large nothing runs out of a narrow screen', async () => {
  await page.viewport(360, 800)
  document.documentElement.style.fontSize = '32px'
  const wide = [...document.querySelectorAll('figure')].filter((example) => example.scrollWidth > example.clientWidth)
  document.documentElement.style.fontSize = ''
  expect(wide.map((example) => example.firstChild?.textContent)).toEqual([])
})
