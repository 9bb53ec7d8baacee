import type { Examples } from '../../gallery/examples'
import { LinkSentence } from './LinkSentence'

export default {
  'Sentence with a link': <LinkSentence text="ext.registration.consents.terms_and_conditions" onLink={() => {}} />,
} satisfies Examples
