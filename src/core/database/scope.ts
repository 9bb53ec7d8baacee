import type { Change } from './database'
import type { BoundTo, ModelClass } from './model'
import { EncryptionTestDatabaseModel } from './openStore'

const affected: Readonly<Record<Change, readonly BoundTo[]>> = {
  member: ['member'],
  login: ['member'],
  programme: ['programme', 'member'],
  project: ['project'],
  language: ['language'],
  everything: ['programme', 'member', 'project', 'language'],
}

export const isAffected = (change: Change, boundTo: BoundTo | readonly BoundTo[] = []) =>
  [boundTo].flat().some((bound) => affected[change].includes(bound))

/** Which collections go when something changes, and which stay but lose what is the member's. */
export function scopeOf(change: Change, models: readonly ModelClass[]) {
  const gone = models.filter((model) => {
    if (model === EncryptionTestDatabaseModel) return false
    if (change === 'login' && model.stored?.ofGuest) return false
    return isAffected(change, model.stored?.boundTo)
  })
  const kept = models.filter((model) => model.stored?.ofMember && !gone.includes(model))
  return { gone, kept: affected[change].includes('member') ? kept : [] }
}
