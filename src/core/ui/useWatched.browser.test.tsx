import { createRoot } from 'react-dom/client'
import { type Observable, of, Subject, throwError } from 'rxjs'
import { expect, test } from 'vitest'
import { AppLifecycle } from '../device/lifecycle'
import { services } from '../services'
import { IsShown } from './screens/isShown'
import { useFresh } from './useWatched'

let answer: Observable<number> = throwError(() => new Error('No connection'))
const ask = () => answer
const Count = () => useFresh(ask) ?? 'none'

test('what didn’t come, or has grown old, is asked for when the member comes back to the page or the app', async () => {
  const changes = new Subject<'paused' | 'resumed'>()
  services.lazy(AppLifecycle, () => ({ changes }))
  const place = document.body.appendChild(document.createElement('div'))
  const root = createRoot(place)
  const show = (shown: boolean) =>
    root.render(
      <IsShown value={shown}>
        <Count />
      </IsShown>,
    )
  show(true)
  await expect.poll(() => place.textContent).toBe('none')
  answer = of(2)
  changes.next('resumed')
  await expect.poll(() => place.textContent).toBe('2')
  answer = of(3)
  show(false)
  await expect.poll(() => changes.observed).toBe(false)
  show(true)
  await expect.poll(() => place.textContent).toBe('3')
  root.unmount()
})
