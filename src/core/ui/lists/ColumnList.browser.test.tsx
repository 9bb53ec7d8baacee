import '../theme/base.css'
import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { ColumnList } from './ColumnList'

test('cards stand side by side as soon as the screen is large, and a last one alone keeps its half', async () => {
  const root = createRoot(document.body.appendChild(document.createElement('main')))
  root.render(
    <ColumnList items={[0, 1, 2]} id={(card) => card} gap={10}>
      {(card) => <div style={{ height: 40 }}>Karte {card}</div>}
    </ColumnList>,
  )
  const places = () =>
    page
      .getByText('Karte')
      .elements()
      .map((card) => {
        const { left, top, width } = card.getBoundingClientRect()
        return [left, top, width]
      })
  await page.viewport(610, 600)
  await expect.poll(places).toEqual([0, 50, 100].map((top) => [0, top, 610]))
  await page.viewport(610, 601)
  await expect.poll(places).toEqual([
    [0, 0, 300],
    [310, 0, 300],
    [0, 50, 300],
  ])
})
