import '../theme/base.css'
import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { route } from '../../navigation/route'
import { ScreenView } from './ScreenView'
import type { Screen } from './screen'
import { VyrScreenModel } from './screenModel'
import { statusScreen } from './statusScreen'

const ended = statusScreen({
  model: () => new (class extends VyrScreenModel {})(),
  public: true,
  states: [
    {
      test: () => true,
      picture: 'refueling/status_success',
      notice: { text: 'ext.refueling.at_pump.status.pump_warning', look: 'warning' },
      title: () => 'Tanken abgeschlossen',
      message: () => 'Der Restbetrag wird auf dein Bankkonto zurückerstattet.',
      rows: () => [
        ['Bezahlter Betrag', '32,36 €'],
        ['Zurückerstatteter Betrag', '17,64 €'],
      ],
      buttons: [
        { name: 'close_button', label: 'core.common.close', onClick: () => {} },
        { name: 'details_button', label: 'core.common.try_again', onClick: () => {} },
      ],
    },
  ],
})

/** Nothing lies over any corner of it. */
function isClear(element: Element) {
  const { left, right, top, bottom } = element.getBoundingClientRect()
  const corners = [left + 12, right - 12].flatMap((x) => [top + 12, bottom - 12].map((y) => [x, y] as const))
  return corners.every(([x, y]) => element.contains(document.elementFromPoint(x, y)))
}

test('with large text on a small phone the warning and the buttons are in view, and the last row comes there', async () => {
  await page.viewport(360, 640)
  document.documentElement.style.fontSize = '200%'
  const place = document.body.appendChild(document.createElement('div'))
  place.style.cssText = 'position: fixed; inset: 0'
  createRoot(place).render(
    <ScreenView
      screen={ended as unknown as Screen<never, never>}
      route={route('refuelingAtPumpStatus')}
      args={undefined}
      close={() => {}}
      canGoBack
    />,
  )
  await expect.element(page.getByText('17,64 €')).toBeInTheDocument()
  await expect.poll(() => [place.querySelector('p')!, ...place.querySelectorAll('button')].every(isClear)).toBe(true)
  const row = page.getByText('17,64 €').element()
  place.querySelector('[data-foot]')!.previousElementSibling!.scrollTo(0, 9999)
  await expect.poll(() => isClear(row)).toBe(true)
})
