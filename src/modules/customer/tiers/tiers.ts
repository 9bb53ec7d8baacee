import { date, local, long, onlyId, optional, text } from '../../../core/database/fields'
import { defineModel } from '../../../core/database/model'
import { MembersBackEnd } from '../../../core/network/endpoints'
import { path } from '../../../core/network/path'
import { listResource } from '../../../core/network/resource'
import type { VyrRecognitionSchemaDatabaseModel } from '../../../core/reference/recognitionSchema'
import { services } from '../../../core/services'

/** A tier that the member holds. */
export class VyrCustomerRecognitionSchemaTierDatabaseModel extends defineModel(
  'VyrCustomerRecognitionSchemaTierDatabaseModel',
  () => ({
    id: onlyId(long()),
    code: text({ json: 'tier.code' }),
    name: optional(text({ json: 'tier.name' })),
    identifierType: optional(text({ json: 'tier.identifierType' })),
    /** The smallest is the highest tier. */
    priority: optional(long({ json: 'tier.priority' })),
    sflId: optional(text({ json: 'tier.sflId' })),
    startDate: optional(date({ json: 'tier.startDate' })),
    endDate: optional(date()),
    websiteCtx: local(optional(text())),
    /** The scheme that was asked for: a member may hold tiers of several. */
    schemaCode: text(),
  }),
  { id: 'id', boundTo: 'member' },
) {}

export const customerTiers = listResource(
  VyrCustomerRecognitionSchemaTierDatabaseModel,
  (schemaCode: string) => ({
    client: services.get(MembersBackEnd).client,
    path: path`/me/recognition-schemas/${schemaCode}/tiers`,
    member: true,
    complete: (tiers: readonly object[]) => tiers.map((tier) => ({ ...tier, schemaCode })),
  }),
  { key: (schemaCode) => schemaCode, holds: (tier, schemaCode) => tier.schemaCode === schemaCode },
)

interface Tier {
  priority: number | null
}

/** From the entry tier up to the highest. */
export const sortTiersByPriority = <T extends Tier>(tiers: readonly T[]) =>
  tiers.toSorted((a, b) => (b.priority ?? 0) - (a.priority ?? 0))

export const currentTier = <T extends Tier>(held: readonly T[]) => sortTiersByPriority(held).at(-1) ?? null

/** What the member reaches next: the entry tier for one who holds none. */
export function nextTierOf(schema: VyrRecognitionSchemaDatabaseModel | null, held: readonly Tier[]) {
  const tiers = sortTiersByPriority(schema?.recognitionTiers ?? [])
  const current = currentTier(held)
  const next = current ? tiers.find(({ priority }) => (priority ?? 0) < (current.priority ?? 0)) : tiers[0]
  return next ?? null
}

/** What a newcomer gets. */
export const entryTierOf = (schema: VyrRecognitionSchemaDatabaseModel | null) =>
  sortTiersByPriority(schema?.recognitionTiers ?? [])[0] ?? null
