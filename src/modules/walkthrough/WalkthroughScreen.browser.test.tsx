import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { ApiConfig, AppConfig } from '../../core/configuration'
import { PreferencesService } from '../../core/device/storage'
import type { ActionsSheetArguments } from '../../core/dialogs/routes'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { LocalizationService } from '../../core/translations/localizationService'
import { ScreenView } from '../../core/ui/screens/ScreenView'
import { walkthrough } from './routes'
import { WalkthroughScreen } from './WalkthroughScreen'

const opened: string[] = []
/** Which of the offered actions the newcomer takes. */
let taken = 0
const showSheet = async ({ name }: { name: string }, args?: ActionsSheetArguments) => {
  opened.push(name)
  return args?.items[taken++]
}
services.lazy(NavigationService, () => ({ showSheet }) as unknown as NavigationService)
services.lazy(PreferencesService, () => ({ get: async () => null }) as unknown as PreferencesService)
services.lazy(LocalizationService, () => new LocalizationService())

test.each([
  ['one language and a programme of its own', ['de'], 'RUVO', []],
  [
    'two languages and several programmes',
    ['de', 'en'],
    '',
    ['languageSelection', 'actions', 'programSelection', 'actions', 'projectSelection'],
  ],
])('an app with %s lets newcomers choose just that', async (_, supportedLocales, defaultProgramCode, expected) => {
  services.lazy(AppConfig, () => new AppConfig({ supportedLocales }))
  services.lazy(ApiConfig, () => new ApiConfig({ defaultProgramCode }))
  const root = createRoot(document.body.appendChild(document.createElement('div')))
  const screen = WalkthroughScreen as never
  root.render(<ScreenView route={walkthrough} screen={screen} args={undefined} close={() => {}} canGoBack={false} />)
  await expect.element(page.getByRole('button', { name: 'Überspringen' })).toBeVisible()
  const bar = document.querySelector('header')!
  const rested = () => new Promise((resolve) => setTimeout(resolve, 550))
  for (const button of bar.querySelectorAll('button')) {
    button.click()
    await rested()
  }
  bar.querySelector<HTMLElement>('[name=change_program_button]')?.click()
  await rested()
  expect(opened).toEqual(expected)
  root.unmount()
})
