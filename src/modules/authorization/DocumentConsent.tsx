import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import type { Field } from '../../core/ui/fields/field'
import { SwitchRow } from '../../core/ui/fields/SwitchRow'
import { LinkSentence } from '../../core/ui/LinkSentence'
import { consentAccept } from '../cms/routes'

const aliases = { terms_and_conditions: 'terms', privacy_policy: 'gdpr' } as const

interface Props {
  field: Field<boolean>
  document: keyof typeof aliases
  /** Where its texts are. */
  texts: 'authorization.consents_expired' | 'ext.authorization.consents_expired' | 'ext.registration.consents'
  /** Stands before the names that analytics count. */
  prefix?: string
}

/** A switch for a document that must be accepted; the link shows it, and accepting it there counts here. */
export function DocumentConsent({ field, document, texts, prefix = '' }: Props) {
  const read = async () => {
    const accepted = await services.get(NavigationService).pushForResult(consentAccept, {
      alias: aliases[document],
      title: t(`${texts}.${document}.link`),
      acceptLabel: t(`${texts}.${document}.accept`),
    })
    if (accepted) field.value = true
  }
  return (
    <SwitchRow name={`${prefix}${document}_switch`} view={`${document}_switch`} align="start" field={field}>
      {t('core.common.required_mark')}{' '}
      <LinkSentence text={`${texts}.${document}`} name={`${prefix}${document}_link`} onLink={read} />
    </SwitchRow>
  )
}
