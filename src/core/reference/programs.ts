import { map } from 'rxjs'
import { long, optional, text } from '../database/fields'
import { defineModel } from '../database/model'
import { listResource } from '../network/resource'

export class VyrProgramDatabaseModel extends defineModel(
  'VyrProgramDatabaseModel',
  {
    programId: long({ json: 'id' }),
    code: optional(text()),
    name: optional(text()),
    status: optional(text()),
    statusName: optional(text()),
  },
  { id: 'programId', boundTo: 'programme' },
) {}

export class ProgramsRepository {
  readonly programs = listResource(VyrProgramDatabaseModel, () => ({ client: 'platform', path: '/programs' }))

  watchProgram(code: string) {
    return this.programs.watch().pipe(map((all) => all.find((one) => one.code === code) ?? null))
  }
}
