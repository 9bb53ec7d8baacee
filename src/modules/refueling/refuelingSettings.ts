import { bool, encrypted, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'

/** The amount that is reserved before the pump runs, where the programme fixes one; in cents. */
export class RefuelingSettings extends defineModel(
  'VyrRefuelingSettingsDatabaseModel',
  () => ({
    ...encrypted({
      enabled: optional(bool({ json: 'preAuthAmount.enabled' })),
      value: optional(text({ json: 'preAuthAmount.value' })),
    }),
  }),
  { id: 0, boundTo: 'member' },
) {}
