import { lookup, type TextKey, t } from '../translations/texts'
import styles from './LinkSentence.module.css'
import { TapArea } from './TapArea'

/** The key of a sentence whose words before the link are its `.prefix`. */
export type Sentence = {
  [K in TextKey]: K extends `${infer S}.link` ? (`${S}.prefix` extends TextKey ? S : never) : never
}[TextKey]

interface Props {
  /** The key without its end: the texts are its `.prefix`, its `.link` and its `.suffix`. */
  text: Sentence
  /** Its texts have no blanks around the link. */
  apart?: boolean
  onLink: () => void
  /** Under this name analytics count the taps on the link. */
  name?: string
}

/** A sentence in which some words can be tapped, such as the terms that it speaks of. */
export const LinkSentence = ({ text, apart, onLink, name }: Props) => (
  <span className={styles.sentence}>
    {t(`${text}.prefix`)}
    {apart && ' '}
    <TapArea name={name} onClick={onLink}>
      {t(`${text}.link`)}
    </TapArea>
    {apart && ' '}
    {lookup(`${text}.suffix`)}
  </span>
)
