import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { type TextKey, t } from '../../core/translations/texts'
import type { Field } from '../../core/ui/fields/field'
import { SwitchRow } from '../../core/ui/fields/SwitchRow'
import { LinkSentence, type Sentence } from '../../core/ui/LinkSentence'
import { consentAccept } from '../cms/routes'

interface ConsentProps {
  field: Field<boolean>
  /** The key of its sentence; what accepts the document is its `.accept`. */
  text: Sentence
  /** Of the document behind the link. */
  alias: string
  /** Begins the names that analytics count. */
  name: string
  /** Begins its keys, where they aren't its names. */
  view?: string
  required?: boolean
}

/** A switch for something that a document tells of; the link shows it, and accepting it there counts here. */
export function ConsentSwitch({ field, text, alias, name, view = name, required }: ConsentProps) {
  const read = async () => {
    const accepted = await services.get(NavigationService).pushForResult(consentAccept, {
      alias,
      title: t(`${text}.link` as TextKey),
      acceptLabel: t(`${text}.accept` as TextKey),
    })
    if (accepted) field.value = true
  }
  return (
    <SwitchRow name={`${name}_switch`} view={`${view}_switch`} align="start" field={field}>
      {required && `${t('core.common.required_mark')} `}
      <LinkSentence text={text} name={`${name}_link`} onLink={read} />
    </SwitchRow>
  )
}

const aliases = { terms_and_conditions: 'terms', privacy_policy: 'gdpr' } as const

interface Props {
  field: Field<boolean>
  document: keyof typeof aliases
  /** Where its texts are. */
  texts:
    | 'authorization.consents_expired'
    | 'ext.authorization.consents_expired'
    | 'ext.registration.consents'
    | 'registration.consents.policies'
  /** Stands before the names that analytics count. */
  prefix?: string
}

/** A document that must be accepted. */
export const DocumentConsent = ({ field, document, texts, prefix = '' }: Props) => (
  <ConsentSwitch
    field={field}
    text={`${texts}.${document}`}
    alias={aliases[document]}
    name={`${prefix}${document}`}
    view={document}
    required
  />
)
