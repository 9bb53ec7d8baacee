import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { OrderTotals } from './OrderTotals'

test('what an order costs never shows as less than nothing', async () => {
  const totals = { points: -300, pointTypes: null, moneyAmount: -4.95, moneyDiscount: 2 }
  createRoot(document.body.appendChild(document.createElement('div'))).render(
    <OrderTotals of="basket" totals={totals} busy={false} refusal={null} />,
  )
  const amounts = page.getByRole('definition')
  await expect
    .poll(() => amounts.elements().map(({ textContent }) => textContent?.replace(/\s/g, ' ')))
    .toEqual([expect.stringMatching(/^-2,00/), expect.stringMatching(/^300 .* 4,95/)])
})
