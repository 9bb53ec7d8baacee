import { VyrPrivateImagesService } from '../../core/files/stores'
import { services } from '../../core/services'
import { ChoiceGroup } from '../../core/ui/fields/ChoiceGroup'
import { ChoiceRow } from '../../core/ui/fields/ChoiceRow'
import type { Field } from '../../core/ui/fields/field'
import type { AnyField } from '../../core/ui/fields/form'
import { useField } from '../../core/ui/fields/useField'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import type { SurveyAnswerChoice, SurveyQuestion } from './survey'
import type { SurveyEdition } from './surveyEdition'

interface Props {
  field: AnyField & Pick<Field, 'message'>
  question: SurveyQuestion
  edition: SurveyEdition
  /** More than one may be chosen. */
  several?: boolean
  isChosen: (choice: SurveyAnswerChoice) => boolean
  tap: (choice: SurveyAnswerChoice) => void
}

/** All answers to choose from in view, with pictures if one of them has any. */
export function ChoicesField({ field, question, edition, several = false, isChosen, tap }: Props) {
  useField(field)
  const choices = question.answerChoices!
  const pictures = choices.some(({ sflId }) => sflId) || (several && edition.alwaysPictures)
  const row = several
    ? 'multichoice_image_item_tap_gesture'
    : pictures
      ? 'list_image_item_tap_gesture'
      : 'list_item_ink_well'
  return (
    <ChoiceGroup field={field} label={question.question ?? ''} several={several}>
      {choices.map((choice, at) => (
        <ChoiceRow
          // biome-ignore lint/suspicious/noArrayIndexKey: nothing else tells all of them apart
          key={at}
          mark={several ? 'box' : 'radio'}
          picture={pictures && <RemoteImage store={services.get(VyrPrivateImagesService)} file={choice.sflId} />}
          selected={isChosen(choice)}
          invalid={several && field.message !== null}
          name="survey_answer_item_tap"
          data-key={edition.rowKey?.(row, choice.id)}
          {...tapsAbout('Survey answer', choice.answer ?? undefined)}
          onClick={() => tap(choice)}
        >
          {choice.name ?? choice.answer}
        </ChoiceRow>
      ))}
    </ChoiceGroup>
  )
}
