import { createRoot } from 'react-dom/client'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { SwipeableRow } from './SwipeableRow'

test('an open row closes when its list scrolls, when the keyboard has passed it, and when its action is done', async () => {
  const remove = vi.fn()
  const root = createRoot(document.body.appendChild(document.createElement('div')))
  root.render(
    <div id="list" tabIndex={-1} style={{ height: 300, width: 300, overflow: 'auto' }}>
      <SwipeableRow label="Becher" actions={[{ icon: 'core/delete_icon', text: 'Löschen', run: remove }]}>
        Becher
      </SwipeableRow>
      <button type="button">Weiter</button>
      <div style={{ height: 400 }} />
    </div>,
  )
  await expect.element(page.getByText('Becher')).toBeVisible()
  const list = document.querySelector<HTMLElement>('#list')!
  const row = list.firstElementChild!
  const open = async () => {
    row.scrollTo({ left: 200 })
    await expect.poll(() => row.scrollLeft).toBeGreaterThan(100)
    // Opening it isn't a scroll of the list.
    await new Promise((resolve) => setTimeout(resolve, 100))
    expect(row.scrollLeft).toBeGreaterThan(100)
  }
  const action = page.getByRole('button', { name: 'Löschen' })
  const button = action.element() as HTMLElement
  await open()
  button.focus()
  // As a tap does on iPhones, where the tapped button takes no focus.
  list.focus()
  await new Promise((resolve) => setTimeout(resolve, 500))
  expect(row.scrollLeft).toBeGreaterThan(100)
  button.focus()
  await userEvent.tab()
  await expect.poll(() => row.scrollLeft).toBe(0)
  await open()
  list.scrollTo({ top: 10 })
  await expect.poll(() => row.scrollLeft).toBe(0)
  await open()
  await action.click()
  await expect.poll(() => row.scrollLeft).toBe(0)
  expect(remove).toHaveBeenCalledOnce()
  root.unmount()
})
