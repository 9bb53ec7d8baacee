import { createRoot } from 'react-dom/client'
import { of } from 'rxjs'
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { NoConnectionException } from '../../../core/errors'
import { NavigationService } from '../../../core/navigation/navigationService'
import { DictionariesRepository } from '../../../core/reference/dictionaries'
import { services } from '../../../core/services'
import { LocalizationService } from '../../../core/translations/localizationService'
import { SheetView } from '../../../core/ui/screens/SheetView'
import { languageSelection } from '../routes'
import { languageSelectionSheet } from './languageSelectionSheet'

test('a member sees the languages that the app speaks, and the app starts anew once the change has worked', async () => {
  const items = [
    { code: 'EN', value: 'English' },
    { code: 'DE', value: 'Deutsch' },
    { code: 'FR', value: 'Français' },
  ]
  const changeLocale = vi.fn().mockRejectedValueOnce(new NoConnectionException('No connection'))
  const start = vi.fn()
  const showSheet = vi.fn().mockResolvedValue(undefined)
  services.lazy<unknown>(DictionariesRepository, () => ({ dictionary: { watch: () => of({ items }) } }))
  services.lazy<unknown>(LocalizationService, () => ({ supportedAppLocales: ['en', 'de'], changeLocale }))
  services.lazy<unknown>(NavigationService, () => ({ start, showSheet }))
  createRoot(document.body.appendChild(document.createElement('div'))).render(
    <SheetView
      kind={languageSelection}
      sheet={languageSelectionSheet.sheet as never}
      args={undefined}
      close={vi.fn()}
    />,
  )
  const languages = page.getByRole('radio')
  await expect.poll(() => languages.elements().map(({ textContent }) => textContent)).toEqual(['English', 'Deutsch'])
  await expect.element(page.getByRole('radio', { name: 'Deutsch' })).toBeChecked()

  await page.getByRole('radio', { name: 'English' }).click()
  const confirm = page.getByRole('button', { name: 'Bestätigen' })
  await confirm.click()
  await expect.poll(() => showSheet.mock.calls.length).toBe(1)
  expect(start).not.toHaveBeenCalled()
  await confirm.click()
  await expect.poll(() => start.mock.calls.length).toBe(1)
  expect(changeLocale.mock.calls).toEqual([['en'], ['en']])
})
