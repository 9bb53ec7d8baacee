import { list, long, optional, text } from '../database/fields'
import { defineModel } from '../database/model'
import type { Call } from '../network/apiClient'
import { isPlatformSince } from '../network/endpoints'
import { path } from '../network/path'
import { ifFound, itemResource } from '../network/resource'
import { services } from '../services'
import { ParametersService } from './parametersService'

export class VyrRecognitionSchemaTierDatabaseModel extends defineModel('VyrRecognitionSchemaTierDatabaseModel', () => ({
  code: text({ required: true }),
  name: optional(text()),
  identifierType: optional(text()),
  /** The smallest is the highest tier. */
  priority: optional(long({ strict: true })),
  websiteCtx: optional(text()),
  sflId: optional(text()),
})) {}

/** The programme's tiers; the app shows one scheme. */
export class VyrRecognitionSchemaDatabaseModel extends defineModel(
  'VyrRecognitionSchemaDatabaseModel',
  () => ({
    code: text({ required: true }),
    name: optional(text()),
    domain: optional(text()),
    description: optional(text()),
    recognitionTiers: optional(list(VyrRecognitionSchemaTierDatabaseModel)),
  }),
  { id: 0, boundTo: 'programme' },
) {}

export class RecognitionSchemaRepository {
  readonly schema = itemResource(VyrRecognitionSchemaDatabaseModel, (_: void) => {
    /** Mostly the editors' scheme is there: it comes beside the list that says so. */
    let likely: { code: string; answer: Promise<unknown> } | undefined
    return {
      client: 'platform',
      path: '/recognition-schemas',
      query: { domain: 'C' },
      async meanwhile(ask) {
        const code = await wantedCode()
        if (!code) return
        likely = { code, answer: ask(schemaOf(code)) }
        await likely.answer
      },
      async complete(all: readonly { code: string }[], ask) {
        const code = await chosen(all.map((one) => one.code))
        if (!code) return null
        return ifFound(code === likely?.code ? likely.answer : ask(schemaOf(code)))
      },
    }
  })
}

const schemaOf = (code: string): Call => ({ client: 'platform', path: path`/recognition-schemas/${code}` })

const wantedCode = () => services.get(ParametersService).fresh('VYR_DEFAULT_RECOGNITION_SCHEMA')

async function chosen(codes: readonly string[]) {
  const wanted = await wantedCode()
  if (wanted && codes.includes(wanted)) return wanted
  const ofProgramme = isPlatformSince('5.13.0')
    ? await services.get(ParametersService).fresh('DEFAULT_CUST_RECOGNITION_SCHEME')
    : null
  return ofProgramme ?? codes[0]
}
