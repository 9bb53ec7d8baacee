import { map } from 'rxjs'
import { ApiConfig } from '../configuration'
import { long, optional, text } from '../database/fields'
import { defineModel } from '../database/model'
import { PreferencesService } from '../device/storage'
import { forgetData, listResource } from '../network/resource'
import { services } from '../services'

export class VyrProgramDatabaseModel extends defineModel(
  'VyrProgramDatabaseModel',
  () => ({
    programId: long({ json: 'id' }),
    code: optional(text()),
    name: optional(text()),
    status: optional(text()),
    statusName: optional(text()),
  }),
  { id: 'programId', boundTo: 'programme' },
) {}

export class ProgramsRepository {
  readonly programs = listResource(VyrProgramDatabaseModel, () => ({ client: 'platform', path: '/programs' }))

  watchProgram(code: string) {
    return this.programs.watch().pipe(map((all) => all.find((one) => one.code === code) ?? null))
  }

  /** null goes back to the programme that the app was built for. What was fetched of another one goes. */
  async setProgramCode(code: string | null) {
    const config = services.get(ApiConfig)
    const changed = code !== config.currentProgramCode
    await services.get(PreferencesService).set('VyrProgramCode', code)
    config.currentProgramCode = code
    if (changed) await forgetData('programme')
  }

  /** An app that was built for one programme offers no other. */
  async restoreProgramCode() {
    const config = services.get(ApiConfig)
    if (!config.defaultProgramCode)
      config.currentProgramCode = await services.get(PreferencesService).get('VyrProgramCode')
  }
}
