import { createRoot } from 'react-dom/client'
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { SwipeableRow } from './SwipeableRow'

test('an open row closes when its list scrolls, and when its action is done', async () => {
  const remove = vi.fn()
  const root = createRoot(document.body.appendChild(document.createElement('div')))
  root.render(
    <div id="list" style={{ height: 100, width: 300, overflow: 'auto' }}>
      <SwipeableRow label="Becher" actions={[{ icon: 'core/delete_icon', text: 'Löschen', run: remove }]}>
        Becher
      </SwipeableRow>
      <div style={{ height: 400 }} />
    </div>,
  )
  await expect.element(page.getByText('Becher')).toBeVisible()
  const row = document.querySelector('#list > div')!
  const open = async () => {
    row.scrollTo({ left: 200 })
    await expect.poll(() => row.scrollLeft).toBeGreaterThan(100)
    // Opening it isn't a scroll of the list.
    await new Promise((resolve) => setTimeout(resolve, 100))
    expect(row.scrollLeft).toBeGreaterThan(100)
  }
  await open()
  document.querySelector('#list')!.scrollTo({ top: 10 })
  await expect.poll(() => row.scrollLeft).toBe(0)
  await open()
  await page.getByRole('button', { name: 'Löschen' }).click()
  await expect.poll(() => row.scrollLeft).toBe(0)
  expect(remove).toHaveBeenCalledOnce()
  root.unmount()
})
