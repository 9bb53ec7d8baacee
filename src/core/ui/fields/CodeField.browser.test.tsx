import { createRoot } from 'react-dom/client'
import { expect, test, vi } from 'vitest'
import { Phone } from '../../device/phone'
import { services } from '../../services'
import { CodeField } from './CodeField'
import { Field } from './field'

test('the code of a message that the member lets the app read is filled in, until the field is gone', async () => {
  const messages = ['Ihr Termin: 12.03.2027, Nr. 1234567', 'Ihr Code ist 482913. Er gilt 10 Minuten.']
  const invoke = vi.fn(async (_: string, method: string) =>
    method === 'stop' ? null : (messages.shift() ?? new Promise(() => undefined)),
  )
  services.lazy(Phone, () => ({ invoke }) as unknown as Phone)
  const complete = vi.fn()
  const root = createRoot(document.body.appendChild(document.createElement('div')))
  root.render(<CodeField label="Code" field={new Field('')} onComplete={complete} />)
  await expect.poll(() => complete.mock.calls).toEqual([['482913']])
  root.unmount()
  expect(invoke.mock.lastCall?.[1]).toBe('stop')
})
