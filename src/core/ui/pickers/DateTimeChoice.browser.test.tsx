import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { setLocale } from '../../translations/texts'
import { DateTimeChoice } from './DateTimeChoice'

test.each(['de', 'en'] as const)('the time that was chosen stands in its field, in %s', async (language) => {
  await setLocale(language)
  const root = createRoot(document.body.appendChild(document.createElement('div')))
  root.render(<DateTimeChoice withTime value={new Date(2027, 2, 14, 21, 30)} onChange={() => {}} />)
  await expect.poll(() => document.querySelector<HTMLInputElement>('[type=time]')?.value).toBe('21:30')
  root.unmount()
})
