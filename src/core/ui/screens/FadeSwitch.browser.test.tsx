import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { FadeSwitch } from './FadeSwitch'

const Step = ({ model }: { model: { step: number } }) => <button type="button">Schritt {model.step}</button>

test('the old step goes as it was, out of reach, and the focus goes on in the new one', async () => {
  const model = { step: 1 }
  const root = createRoot(document.body.appendChild(document.createElement('div')))
  const show = () =>
    root.render(
      <FadeSwitch step={model.step}>
        <Step model={model} />
      </FadeSwitch>,
    )
  show()
  await page.getByRole('button', { name: 'Schritt 1' }).click()
  model.step = 2
  show()
  await expect.element(page.getByRole('button', { name: 'Schritt 2' })).toBeVisible()
  expect(document.querySelector('[inert]')?.textContent).toBe('Schritt 1')
  await userEvent.tab()
  expect(document.activeElement?.textContent).toBe('Schritt 2')
  await expect.poll(() => document.querySelectorAll('button').length).toBe(1)
  root.unmount()
})
