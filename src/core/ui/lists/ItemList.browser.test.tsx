import '../theme/base.css'
import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { ItemList } from './ItemList'

const rows = Array.from({ length: 10_000 }, (_, at) => at)

test('of ten thousand rows few are in the page, also when they grow, and the last can be reached', async () => {
  const root = createRoot(document.body.appendChild(document.createElement('div')))
  const show = (above: number) =>
    root.render(
      <main style={{ height: 600, overflow: 'auto' }}>
        <div style={{ height: above }} />
        <ItemList items={rows} id={(row) => row}>
          {/* Higher than the list expects, and not all alike. */}
          {(row) => <div style={{ height: 80 + (row % 3) * 20 }}>Zeile {row}</div>}
        </ItemList>
      </main>,
    )
  show(0)
  await expect.element(page.getByText('Zeile 0', { exact: true })).toBeInViewport()
  show(300)
  const list = document.querySelector('main')!
  await expect
    .poll(() => {
      list.scrollTop = list.scrollHeight
      const { bottom } = list.querySelector('li:last-child')!.getBoundingClientRect()
      return [
        list.querySelector('li:last-child')!.textContent,
        Math.round(bottom - list.getBoundingClientRect().bottom),
      ]
    })
    .toEqual(['Zeile 9999', 0])
  expect(list.querySelectorAll('li').length).toBeLessThan(60)
})
