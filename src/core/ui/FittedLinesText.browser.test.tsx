import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { FittedLinesText } from './FittedLinesText'

test.each([
  ['less than one line', 10, 20, 1],
  ['three lines and a half', 70, 20, 3],
  ['as much for larger text', 70, 30, 2],
])('%s of height shows whole lines alone', async (_, height, lineHeight, lines) => {
  const root = createRoot(document.body.appendChild(document.createElement('div')))
  root.render(
    <div style={{ display: 'flex', flexDirection: 'column', height, width: 100, font: `12px/${lineHeight}px Arial` }}>
      <FittedLinesText>{'Ein Kaffee für Dich. '.repeat(20)}</FittedLinesText>
    </div>,
  )
  await expect.poll(() => document.querySelector('p')?.clientHeight).toBe(lines * lineHeight)
  root.unmount()
})
