import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { setTimeout as pause } from 'node:timers/promises'
import { afterEach, describe, test } from 'vitest'
import { address, desk, servesApp } from './phone'
import { killWebKit, openWebKit } from './webkit'

const erika = 'erika.mustermann@example.com'
const password = 'Ruvo-Extras-1'

// What half of the members hold in their hands: an iPhone runs the app in Safari's engine, in its shell too.
describe.runIf(process.env.WEBKIT)('in WebKit', () => {
  servesApp()
  const profiles: string[] = []
  afterEach(() => {
    killWebKit()
    for (const profile of profiles.splice(0)) rmSync(profile, { recursive: true, force: true })
  })

  /** A new phone, and what outlives it. */
  async function phone() {
    const profile = mkdtempSync(join(tmpdir(), 'webkit-'))
    profiles.push(profile)
    const opened = openWebKit(profile)
    await opened.open(address)
    return { ...opened, profile }
  }

  async function loggedIn(email = erika) {
    const opened = await phone()
    const { tap, fill } = opened
    await tap('Weiter')
    await tap('Überspringen')
    await tap('Einloggen')
    await tap('E-Mail')
    await fill('E-Mail', email)
    await tap('Weiter')
    await fill('Passwort', password)
    await tap('Einloggen')
    return opened
  }

  test('a member logs in, shows his card, and activates a coupon', async () => {
    const { tap, sees } = await loggedIn()
    await tap('Karte')
    await sees('Erika Mustermann')
    await tap('Schließen')
    await tap('Coupons')
    await sees('Inaktiv')
    await tap(/^Limo/)
    await tap('Aktivieren')
    await sees('Aktiviert')
  })

  test('a newcomer who goes back step by step is led out of his registration, not out of the app', async () => {
    const { open, tap, fill, sees, back } = await phone()
    await open(`${address}old-phone.html`)
    await sees('Bitte aktualisieren')
    await open(address)
    await tap('Weiter')
    await tap('Überspringen')
    await tap('Registrieren')
    // As soon as a test looks at the page, WebKit forgets the tap, and passes over a step that is made after that.
    await pause(1000)
    await tap('E-Mail')
    await fill('Vorname *', 'Jonas')
    await fill('Nachname *', 'Albrecht')
    await fill('Mobilfunknummer *', '+49 (0)151 98765432')
    await tap('Weiter')
    await sees('Wir haben dir einen Code')
    await back()
    // Its text still shows while the code's page comes, but only here can he tap it.
    await tap('Vorname *')
    await back()
    await sees('Willkommen bei Ruvo Extras')
  })

  test('the pump that he has swiped to is released, once his bank has asked him', async () => {
    await desk('pumps-run/4')
    const { tap, sees, run, until, scroll, close } = await loggedIn()
    await tap(/^Nie mehr anstehen/)
    await tap('50 €')
    const middle = () =>
      run(() => {
        const { x, y, width, height } = document.querySelector('[role=radiogroup]')!.getBoundingClientRect()
        const place = { x: x + width / 2, y: y + height / 2 }
        return { ...place, number: document.elementFromPoint(place.x, place.y)?.closest('[role=radio]')?.textContent }
      })
    // To the last one.
    await until('Pump 7', async () => {
      const { number, ...place } = await middle()
      if (number !== '7') await scroll(place)
      return number === '7'
    })
    await tap('Weiter')
    await sees('Zapfsäule Nr. 7')
    await tap(/^Ändern/)
    await tap(/3220/)
    await tap('Fertig')
    await tap('Bestätigen & Bezahlen')
    await tap('Seite der Bank öffnen')
    await tap('Ja, freigeben')
    await sees('Vielen Dank')
    await close()
    await sees('Tanken abgeschlossen')
  })

  test('a screen reader finds the words of a receipt', async () => {
    const { open, tap, sees } = await loggedIn()
    await sees('Hallo Erika')
    await open(`${address}transactions`)
    await tap(/64 Punkte.*50,56/)
    await tap('Beleg')
    await sees('gute Fahrt')
  })

  test("a member without a card links the partner's, whose page sends him back", async () => {
    const { tap, sees } = await loggedIn('nina.wolf@example.com')
    await tap('Karte verbinden')
    await tap('Mit Ruvo Extras verbinden')
    await sees('Deine Karte wurde hinzugefügt.')
  })

  test('when the system has ended the database meanwhile, he comes back to the page that he has left', async () => {
    const { tap, sees, until, run, leave, comeBack, endDatabase } = await loggedIn()
    await tap('Coupons')
    await sees('Inaktiv')
    await tap(/^Premium-Wäsche/)
    await sees('Unterbodenwäsche')
    await run(() => document.body.setAttribute('data-before', ''))
    await leave()
    endDatabase()
    await comeBack()
    await until('A new page', () => run(() => !document.querySelector('[data-before]')))
    await sees('Unterbodenwäsche')
    await tap('Zurück')
    await tap('Inaktiv')
  })

  test('the app opens anew though it was left while it wrote', async () => {
    const { open, tap, sees, run } = await loggedIn()
    await sees('Hallo Erika')
    await run(() => {
      const opening = indexedDB.open('vyr_instance')
      opening.onsuccess = () => {
        const marks = opening.result.transaction('marks', 'readwrite').objectStore('marks')
        const goOn = () => {
          marks.get('commit').onsuccess = goOn
        }
        goOn()
      }
    })
    await open(`${address}coupons-and-vouchers`)
    await tap(/^Premium-Wäsche/)
    await sees('Unterbodenwäsche')
  })

  test('killed, the app knows him at its next start', async () => {
    const { sees, kill, profile } = await loggedIn()
    await sees('Hallo Erika')
    kill()
    const again = openWebKit(profile)
    await again.open(address)
    await again.tap('Karte')
    await again.sees('Erika Mustermann')
  })

  test("in the platform's own edition, a photo of his choice becomes his picture", async () => {
    await desk('edition/platform')
    const { open, tap, fill, sees, takePhoto } = await phone()
    await tap('Speichern')
    await tap('Überspringen')
    await tap('Einloggen')
    await tap('E-Mail')
    await fill('E-Mail', erika)
    await fill('Passwort', password)
    await tap('Einloggen')
    await sees('Hallo Erika')
    await open(`${address}member-profile`)
    await takePhoto(resolve('docs/screens.webp'))
    await tap('Profilfoto')
    await tap(/Galerie/)
    await tap('Fertig')
    await sees('Dein Profilbild ist geändert')
  })
})
