import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import type { Field } from '../../core/ui/fields/field'
import { LinkSentence } from '../../core/ui/LinkSentence'
import { consentAccept } from '../cms/routes'
import { trackingScreen } from './trackingScreen'

/** Whoever accepts the text behind the link has switched it on. */
async function read(kind: 'analytics' | 'crashes', field: Field<boolean>) {
  const accepted = await services.get(NavigationService).pushForResult(consentAccept, {
    title: t(`core.tracking.${kind}.link`),
    alias: kind,
    acceptLabel: t(`core.tracking.${kind}.accept`),
  })
  if (accepted) field.value = true
}

export const TrackingScreen = trackingScreen({
  title: 'core.tracking.title',
  switches: (['analytics', 'crashes'] as const).map((kind) => ({
    name: `${kind}_switch`,
    allows: [kind],
    label: (field) => (
      <LinkSentence text={`core.tracking.${kind}`} name={`${kind}_link`} onLink={() => read(kind, field)} />
    ),
  })),
  save: { name: 'save_button', label: 'core.tracking.save' },
})
