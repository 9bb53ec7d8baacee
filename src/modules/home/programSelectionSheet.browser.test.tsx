import { createRoot } from 'react-dom/client'
import { of } from 'rxjs'
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { ApiConfig } from '../../core/configuration'
import { DatabaseService } from '../../core/database/database'
import { PreferencesService } from '../../core/device/storage'
import { NavigationService } from '../../core/navigation/navigationService'
import { ProgramsRepository, VyrProgramDatabaseModel } from '../../core/reference/programs'
import { services } from '../../core/services'
import { SheetView } from '../../core/ui/screens/SheetView'
import { programSelectionSheet } from './programSelectionSheet'
import { programSelection } from './routes'

test('a programme that is gone counts as the usual one; only another one takes the data along', async () => {
  const config = new ApiConfig({ currentProgramCode: 'GONE' })
  const [set, clear, start] = [vi.fn(), vi.fn(), vi.fn()]
  const programs = new ProgramsRepository()
  vi.spyOn(programs.programs, 'watch').mockReturnValue(
    of([new VyrProgramDatabaseModel({ programId: 1, code: 'EXTRAS', name: 'Extras' })]),
  )
  services.lazy(ApiConfig, () => config)
  services.lazy(ProgramsRepository, () => programs)
  services.lazy<unknown>(PreferencesService, () => ({ set }))
  services.lazy<unknown>(DatabaseService, () => ({ clear }))
  services.lazy<unknown>(NavigationService, () => ({ start }))
  createRoot(document.body.appendChild(document.createElement('div'))).render(
    <SheetView kind={programSelection} sheet={programSelectionSheet.sheet as never} args={undefined} close={vi.fn()} />,
  )
  await expect.element(page.getByRole('radio', { name: 'Standardprogramm' })).toBeChecked()
  await page.getByRole('radio', { name: 'Extras' }).click()
  const confirm = page.getByRole('button', { name: 'Bestätigen' })
  await confirm.click()
  await expect.poll(() => start.mock.calls.length).toBe(1)
  await confirm.click()
  await expect.poll(() => start.mock.calls.length).toBe(2)
  expect(set.mock.calls).toEqual(Array(2).fill(['VyrProgramCode', 'EXTRAS']))
  expect(config.currentProgramCode).toBe('EXTRAS')
  expect(clear.mock.calls).toEqual([['programme']])
})
