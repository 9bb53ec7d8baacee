import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { DetailPage } from './DetailPage'
import { PullToRefresh } from './PullToRefresh'

test('the picture begins at the upper edge, also where the focus keeps clear of a bar', async () => {
  const root = createRoot(document.body.appendChild(document.createElement('div')))
  const edges = { '--top': '0px', '--topBar': '56px', '--bottom': '0px' }
  root.render(
    <div style={{ display: 'flex', height: 480, ...edges }}>
      <PullToRefresh refresh={async () => {}}>
        <DetailPage title="Reifencheck gratis" pictures={<div />}>
          <div style={{ height: 900 }} />
        </DetailPage>
      </PullToRefresh>
    </div>,
  )
  const pictures = page.getByRole('group', { name: 'Reifencheck gratis' })
  await expect.element(pictures).toBeInTheDocument()
  const topOf = (element: Element) => element.getBoundingClientRect().top
  // It moves with the scrolling from the second frame on.
  for (let frame = 0; frame < 3; frame++) await new Promise(requestAnimationFrame)
  expect(topOf(pictures.element())).toBe(topOf(pictures.element().parentElement!))
  root.unmount()
})
