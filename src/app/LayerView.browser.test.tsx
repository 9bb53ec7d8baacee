import { createRoot } from 'react-dom/client'
import { Subject } from 'rxjs'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { AppLifecycle } from '../core/device/lifecycle'
import type { ErrorDialogArguments } from '../core/dialogs/routes'
import { NavigationService } from '../core/navigation/navigationService'
import { route, sheet } from '../core/navigation/route'
import { services } from '../core/services'
import { defineScreen } from '../core/ui/screens/screen'
import { VyrScreenModel } from '../core/ui/screens/screenModel'
import { defineSheet } from '../core/ui/screens/sheet'
import { RootView } from './RootView'
import '../core/ui/theme/base.css'

const drinks = sheet<void, string>('drinks')
const chosen: (string | undefined)[] = []

let drawn = 0
const screen = defineScreen<VyrScreenModel, never, never>({
  model: () => new (class extends VyrScreenModel {})(),
  title: 'core.common.done',
  public: true,
  body: () => {
    drawn++
    return (
      <button type="button" onClick={async () => chosen.push(await services.get(NavigationService).showSheet(drinks))}>
        Getränk wählen
      </button>
    )
  },
})
const drinksSheet = defineSheet<void, string>({
  title: () => 'Getränke',
  body: ({ close }) => (
    <button type="button" onClick={() => close('Limo')}>
      Limo
    </button>
  ),
})

class OrderSheetModel extends VyrScreenModel {
  answer = (_error: Error) => {}
  order = () =>
    this.act(
      () =>
        new Promise((_, reject) => {
          this.answer = reject
        }),
    )
  override onReturned() {
    returns++
  }
}
let ordering: OrderSheetModel
let returns = 0
const orderSheet = defineSheet<void, void, OrderSheetModel>({
  model: () => {
    ordering = new OrderSheetModel()
    return ordering
  },
  title: () => 'Bestellung',
  body: ({ model }) => (
    <button type="button" onClick={model.order}>
      Bestellen
    </button>
  ),
})
const failure = defineSheet<ErrorDialogArguments>({
  title: ({ error }) => (error as Error).message,
  body: ({ close }) => (
    <button type="button" onClick={() => close()}>
      Verstanden
    </button>
  ),
})

const station = sheet('station')
const stationSheet = defineSheet({
  standsLow: () => true,
  title: () => 'Tankstelle',
  body: () => <p style={{ height: 2000 }}>Öffnungszeiten</p>,
})

const card = sheet('card')
const cardSheet = defineSheet({
  title: () => 'Karte hinzufügen',
  body: () => (
    <form>
      <input aria-label="Kartennummer" />
    </form>
  ),
})

const sheets = { card: cardSheet, station: stationSheet, drinks: drinksSheet, order: orderSheet, error: failure }
const navigation = new NavigationService(
  { screen: async () => screen, sheet: async ({ name }) => sheets[name as keyof typeof sheets] as never },
  () => route('home'),
)
services.lazy(NavigationService, () => navigation)
const lifecycle = new Subject<'paused' | 'resumed'>()
services.lazy(AppLifecycle, () => ({ changes: lifecycle }))

const open = page.getByRole('button', { name: 'Getränk wählen' })
const panel = page.getByRole('dialog', { name: 'Getränke' })

/** A finger that moves down by so many pixels, slowly. Another one touches the sheet too. */
async function pull(element: Element, distance: number) {
  const other = new Touch({ identifier: 2, target: element, clientX: 300, clientY: 200 })
  const touch = (type: string, y: number, ...others: Touch[]) => {
    const finger = new Touch({ identifier: 1, target: element, clientX: 100, clientY: y })
    const touches = type === 'touchend' ? [] : [finger, ...others]
    element.dispatchEvent(new TouchEvent(type, { touches, changedTouches: [finger], bubbles: true, cancelable: true }))
  }
  touch('touchstart', 100)
  for (const part of [0.25, 0.5, 1]) {
    await new Promise((done) => setTimeout(done, 40))
    touch('touchmove', 100 + distance * part)
  }
  touch('touchstart', 100 + distance, other)
  touch('touchend', 100 + distance)
}

test('a sheet takes the focus, comes back from a short pull, closes with a long one, and gives the focus back', async () => {
  await navigation.start()
  createRoot(document.body.appendChild(document.createElement('div'))).render(<RootView navigation={navigation} />)
  await open.click()
  await expect.element(panel).toHaveFocus()

  const { height } = panel.element().getBoundingClientRect()
  await pull(panel.element(), height / 6)
  expect(navigation.layers()).toHaveLength(2)
  await pull(panel.element(), height)
  await expect.poll(() => chosen).toEqual([undefined])
  await expect.element(open).toHaveFocus()
})

test('a choice taken while the sheet is pulled away counts once', async () => {
  await open.click()
  const choice = page.getByRole('button', { name: 'Limo' })
  await expect.element(choice).toBeVisible()
  const button = choice.element() as HTMLElement
  button.click()
  button.click()
  await pull(panel.element(), 400)
  await expect.poll(() => chosen).toEqual([undefined, 'Limo'])
  expect(navigation.layers()).toHaveLength(1)
})

test('a finger that scrolls a form up never closes its sheet, one on the title does', async () => {
  navigation.showSheet(card)
  const field = page.getByLabelText('Kartennummer')
  await expect.element(field).toBeVisible()
  await pull(field.element(), 400)
  expect(navigation.layers()).toHaveLength(2)
  await pull(page.getByRole('heading', { name: 'Karte hinzufügen' }).element(), 400)
  await expect.poll(() => navigation.layers()).toHaveLength(1)
})

test('a sheet whose action runs can’t be left or used; then its failure shows, and the focus is where it was', async () => {
  const order = page.getByRole('dialog', { name: 'Bestellung' })
  const button = order.getByRole('button', { name: 'Bestellen' })
  navigation.showSheet(sheet('order'))
  await userEvent.click(button)
  await expect.element(button).not.toHaveFocus()
  await userEvent.keyboard('{Escape}')
  await userEvent.click(order.element().previousElementSibling!, { position: { x: 20, y: 20 } })
  expect(await navigation.back()).toBe(true)
  await expect.element(order).toBeVisible()

  ordering.answer(new Error('Ausverkauft'))
  await page.getByRole('dialog', { name: 'Ausverkauft' }).getByRole('button').click()
  await expect.element(button).toHaveFocus()
})

test('a sheet hears that the member is back in the app', async () => {
  const before = returns
  lifecycle.next('resumed')
  expect(returns).toBe(before + 1)
})

test('who has left the page of an action still reads that it failed', async () => {
  const running = ordering.order()
  await navigation.replaceAllNamed(route('home'))
  await expect.poll(() => ordering.isDisposed).toBe(true)
  ordering.answer(new Error('Ausverkauft'))
  await running
  await expect.element(page.getByRole('dialog', { name: 'Ausverkauft' })).toBeVisible()
})

test('a page whose place among the others stays the same is not drawn anew', async () => {
  navigation.showSheet(drinks)
  await expect.element(panel).toHaveFocus()
  const before = drawn
  navigation.showSheet(sheet('order'))
  await expect.element(page.getByRole('dialog', { name: 'Bestellung' })).toHaveFocus()
  expect(drawn).toBe(before)
})

test('a sheet that stands low leaves the page to the member, who draws it up by finger, button and key, and closes it with a tap beside it', async () => {
  await navigation.replaceAllNamed(route('home'))
  const before = chosen.length
  const low = page.getByRole('dialog', { name: 'Tankstelle' })
  const height = () => low.element().getBoundingClientRect().height
  navigation.showSheet(station)
  await expect.element(low).toHaveFocus()
  await expect.poll(height).toBe(330)
  await expect.element(low).toHaveAttribute('aria-modal', 'false')

  const full = innerHeight - 24
  await pull(low.element(), -300)
  await expect.poll(height).toBe(full)
  await expect.element(low).toHaveAttribute('aria-modal', 'true')
  expect(open.element().closest('[inert]')).not.toBeNull()
  await pull(low.element(), full - 330 + 40)
  await expect.poll(height).toBe(330)
  await userEvent.tab()
  await userEvent.keyboard('{Enter}')
  await expect.poll(height).toBe(full)
  await page.getByRole('button', { name: 'Weniger anzeigen' }).click()
  await expect.poll(height).toBe(330)

  // A question over it changes nothing.
  navigation.showSheet(drinks)
  await expect.element(panel).toHaveFocus()
  await navigation.back()
  // What is tapped there has its effect all the same.
  await open.click()
  await expect.element(panel).toHaveFocus()
  await expect.element(low).not.toBeInTheDocument()
  await pull(panel.element(), 400)
  await expect.poll(() => chosen.length).toBe(before + 1)
  expect(navigation.layers()).toHaveLength(1)
})
