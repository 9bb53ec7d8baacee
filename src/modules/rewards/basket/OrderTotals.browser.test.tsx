import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { OrderTotals } from './OrderTotals'

test.each([
  ['never as less than nothing', { points: -300, moneyAmount: -4.95, moneyDiscount: 2 }, [/^-2,00/, /^300 .* 4,95/]],
  ['with the points that it leaves alone', { points: 0, moneyAmount: 4.95 }, [/^0 Punkte \+ 4,95/]],
])('what an order costs shows %s', async (_, answer, shown) => {
  const root = createRoot(document.body.appendChild(document.createElement('div')))
  root.render(<OrderTotals of="basket" totals={{ pointTypes: null, ...answer }} busy={false} refusal={null} />)
  const amounts = page.getByRole('definition')
  await expect
    .poll(() => amounts.elements().map(({ textContent }) => textContent?.replace(/\s/g, ' ')))
    .toEqual(shown.map((text) => expect.stringMatching(text)))
  root.unmount()
})
