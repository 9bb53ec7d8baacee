import { expect, test } from 'vitest'
import { bank, carryOut, charges, choosePump, forecourt, goToTill, hurry, pay, says, scanTill } from './forecourt'
import { desk, holdBack, phones, skipMinute, top } from './phone'

forecourt()
const phone = phones()

test('killed again and again, the app leads back to the refuelling, which is paid for once', async () => {
  const { open } = await phone.mortal()
  const known = await charges()
  let { page, kill } = await open()
  const startAgain = async () => {
    kill()
    ;({ page, kill } = await open())
  }
  await choosePump(page, { card: '3220' })
  // The back end has done it, and the answer is still on its way.
  const done = new Promise<void>((resolve) => {
    page.route(/init-pump-transaction/, async (route) => {
      await carryOut(route)
      resolve()
    })
  })
  await pay(page)
  await done
  await startAgain()
  // However slowly the app starts here, the tank isn't full before that.
  await desk('pumps-run/0.05')
  await bank(page, 'Ja')
  for (const _ of ['once', 'again']) {
    await startAgain()
    await page.locator('[role=status] h1').last().waitFor()
  }
  kill()
  await hurry()
  await expect.poll(async () => (await charges()).length - known.length).toBe(1)
  ;({ page, kill } = await open())
  await says(page, 'Tanken abgeschlossen')
  expect((await charges()).length - known.length).toBe(1)
  kill()
})

test('killed while a pump was released, the app tells at its next start what he has paid since', async () => {
  const { open } = await phone.mortal()
  const known = await charges()
  const { page, kill } = await open()
  await choosePump(page, {})
  // He has set his clock by hand.
  await page.clock.setSystemTime(Date.now() + 2 * 3_600_000)
  const release = await holdBack(page, /init-pump/)
  await pay(page)
  await release.sent
  kill()
  await release.arrive()
  await hurry()
  await expect.poll(async () => (await charges()).length - known.length).toBe(1)
  const again = await open()
  await says(again.page, 'Tanken abgeschlossen')
  again.kill()
})

test('killed before the back end has released the pump, the app leads there once it is', async () => {
  const { open } = await phone.mortal()
  const { page, kill } = await open()
  await choosePump(page, {})
  const release = await holdBack(page, /init-pump/)
  await pay(page)
  await release.sent
  kill()
  const again = await open()
  await again.page.getByText('Nie mehr anstehen').waitFor()
  await again.page.waitForLoadState('networkidle')
  await release.arrive()
  await says(again.page, 'Tanken abgeschlossen')
  again.kill()
})

test('killed while he pays at the till, the app leads back to what is to be paid, and then to what is', async () => {
  const { open } = await phone.mortal()
  const known = await charges()
  let { page, kill } = await open()
  await goToTill(page)
  const code = await scanTill(page)
  /** His tap goes out, and the app ends before it learns what came of it. */
  const payAndDie = async (arrives: boolean) => {
    await page.getByText('•••• 4242').waitFor()
    const sent = new Promise<void>((resolve) => {
      page.route(/process-indoor-transaction/, async (route) => {
        if (arrives) await carryOut(route)
        resolve()
      })
    })
    await pay(page)
    // The back end may still be at his first try.
    if (arrives) await skipMinute(page)
    await sent
    kill()
    ;({ page, kill } = await open())
  }
  await payAndDie(false)
  await page.locator('[data-state=top]').getByText('54,85 €').first().waitFor()
  await payAndDie(true)
  await says(page, 'Zahlung abgeschlossen!')
  expect(await charges()).toEqual([String(code), ...known])
  kill()
})

test('killed before the till has his payment, the app shows it once it is made: he needn’t pay in cash as well', async () => {
  const { open } = await phone.mortal()
  const known = await charges()
  const { page, kill } = await open()
  await goToTill(page)
  const code = await scanTill(page)
  await page.getByText('•••• 4242').waitFor()
  const payment = await holdBack(page, /process-indoor-transaction/)
  await pay(page)
  await payment.sent
  kill()
  const again = await open()
  await top(again.page).getByText('54,85 €').first().waitFor()
  await payment.arrive()
  await says(again.page, 'Zahlung abgeschlossen!')
  expect(await charges()).toEqual([String(code), ...known])
  again.kill()
})
