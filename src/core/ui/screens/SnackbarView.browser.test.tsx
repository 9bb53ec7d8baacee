import '../../../../assets/out/theme.css'
import '../theme/base.css'
import { createRoot } from 'react-dom/client'
import { afterEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { SnackbarView } from './SnackbarView'
import { showSnackbar, snackbars } from './snackbar'

const root = createRoot(document.body.appendChild(document.createElement('div')))
afterEach(() => snackbars.next([]))

const colourOf = (name: string) => {
  const sample = document.body.appendChild(document.createElement('i'))
  sample.style.color = `var(--${name})`
  const { color } = getComputedStyle(sample)
  sample.remove()
  return color
}

test('short messages wait their turn, and a success does not look like an error', async () => {
  root.render(<SnackbarView />)
  const done: string[] = []
  showSnackbar('Gespeichert', { type: 'success', button: { text: 'Zurück', run: () => done.push('back') } })
  showSnackbar('Keine Verbindung', { type: 'error' })
  const bar = () => page.getByRole('status').element().firstElementChild!
  await expect.element(page.getByText('Gespeichert')).toBeVisible()
  await expect.element(page.getByText('Keine Verbindung')).not.toBeInTheDocument()
  expect(getComputedStyle(bar()).borderColor).toBe(colourOf('ok'))

  await page.getByRole('button', { name: 'Zurück' }).click()
  expect(done).toEqual(['back'])
  await expect.element(page.getByText('Keine Verbindung')).toBeVisible()
  expect(getComputedStyle(bar()).borderColor).toBe(colourOf('alert'))
  await page.getByText('Keine Verbindung').click()
  await expect.element(page.getByRole('status')).toBeEmptyDOMElement()
})

test('a short message leaves the buttons at the foot of the screen free', async () => {
  root.render(
    <>
      <div data-state="top">
        <div data-foot="" style={{ position: 'fixed', inset: 'auto 0 0', height: 150 }} />
      </div>
      <SnackbarView />
    </>,
  )
  showSnackbar('Abgelaufen')
  await expect.element(page.getByText('Abgelaufen')).toBeVisible()
  const bar = page.getByRole('status').element().firstElementChild!
  await Promise.all(bar.getAnimations().map(({ finished }) => finished))
  expect(bar.getBoundingClientRect().bottom).toBeLessThanOrEqual(innerHeight - 150)
})
