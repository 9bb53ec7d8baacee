import type { TextKey } from '../../core/translations/texts'
import type { QuestionFormModel } from './questionFormModel'
import type { QuestionKindName } from './questionKinds'

/** How one of the places that ask looks and speaks. */
export interface SurveyEdition {
  texts: 'surveys.fill' | 'ext.surveys.fill' | 'ext.surveys.satisfaction_fill'
  /** Over a field for a few words, where that isn't the usual text. */
  textLabel?: TextKey
  /** What is said of an answer that is needed, above and below its control. */
  notes: (question: QuestionFormModel) => { above?: TextKey | false; below?: TextKey | false }
  /** Stands for a question that needs an answer. */
  requiredTitle?: TextKey
  /** The ends of the scale say their numbers. */
  numberedScale?: boolean
  /** All numbers of the scale stand in one row. */
  scaleInRow?: boolean
  /** Several choices have pictures, even where no picture is given. */
  alwaysPictures?: boolean
  /** It may ask for a day of the years to come even where no time is asked for. */
  anyDay?: boolean
  /** Begins the keys of its controls; their names end them. */
  key: string
  fieldName: (kind: QuestionKindName) => string | undefined
  /** The key of one row of a choice, or of one number of the scale. */
  rowKey?: (row: string, value: number | null) => string
}
