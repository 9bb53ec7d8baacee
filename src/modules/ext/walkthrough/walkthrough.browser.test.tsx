import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { PreferencesService } from '../../../core/device/storage'
import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { ScreenView } from '../../../core/ui/screens/ScreenView'
import { snackbars } from '../../../core/ui/screens/snackbar'
import { walkthrough } from '../../walkthrough/routes'
import { ExtWalkthroughScreen } from './ExtWalkthroughScreen'

const kept = new Map<string, unknown>()
services.lazy(
  PreferencesService,
  () =>
    ({
      get: async (key: string) => kept.get(key) ?? null,
      set: async (key: string, value: unknown) => void kept.set(key, value),
    }) as PreferencesService,
)
services.lazy(NavigationService, () => ({}) as NavigationService)

const height = { position: 'relative', height: 800 } as const
function open(args?: { title?: string; message?: string }) {
  const root = createRoot(document.body.appendChild(document.createElement('div')))
  root.render(
    <div style={height}>
      <ScreenView
        route={walkthrough}
        screen={ExtWalkthroughScreen as never}
        args={args}
        close={() => undefined}
        canGoBack={false}
      />
    </div>,
  )
  return root
}
const title = (name: string) => expect.element(page.getByRole('heading', { name, level: 2 })).toBeVisible()
const skip = page.getByRole('button', { name: 'Überspringen' })
/** As a finger does it. */
const swipeTo = (step: number) => {
  const pages = document.querySelector('h1')!.parentElement!.parentElement!
  pages.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
  pages.scrollTo({ left: step * pages.clientWidth, behavior: 'instant' })
}

test('buttons and fingers lead through the steps; who has seen them starts at the ways in', async () => {
  const first = open()
  await title('So legst du los:')
  await page.getByRole('button', { name: 'Jetzt starten' }).click()
  await title('Dein Willkommens-Highlight')
  swipeTo(3)
  await title('Sicher dir tolle Gewinnchancen')
  await expect.element(skip).not.toBeInTheDocument()
  swipeTo(0)
  await skip.click()
  await title('Einloggen oder registrieren')
  first.unmount()

  open({ title: 'Abgemeldet', message: 'Bitte logge dich ein' })
  await title('Einloggen oder registrieren')
  await expect.poll(() => snackbars.value[0]).toMatchObject({ title: 'Abgemeldet', message: 'Bitte logge dich ein' })
  swipeTo(1)
  await title('Dein Willkommens-Highlight')
})
