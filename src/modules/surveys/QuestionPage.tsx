import { useEffect, useId, useRef } from 'react'
import { VyrPrivateImagesService } from '../../core/files/stores'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { FormView } from '../../core/ui/fields/FormView'
import type { Form } from '../../core/ui/fields/form'
import { Picture } from '../../core/ui/pictures/Picture'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import { ViewKey } from '../../core/ui/viewKey'
import styles from './QuestionPage.module.css'
import type { QuestionFormModel } from './questionFormModel'
import type { SurveyEdition } from './surveyEdition'

interface Props {
  form: Form
  model: QuestionFormModel
  edition: SurveyEdition
  /** The member has come here from another question. */
  moved: boolean
}

/** One question of a survey and the way to answer it. */
export function QuestionPage({ form, model, edition, moved }: Props) {
  const { question, kind, required, field } = model
  const { Control } = kind
  const heading = useRef<HTMLHeadingElement>(null)
  const id = useId()
  // The button that led here is the same on every page: without this, a screen reader would say nothing of the question.
  useEffect(() => {
    if (moved) heading.current!.focus({ preventScroll: true })
  }, [moved])

  const text = question.question ?? ''
  const { above, below } = edition.notes(model)
  return (
    <FormView form={form} className={styles.page}>
      {question.sflId && (
        <div className={styles.picture}>
          <RemoteImage
            store={services.get(VyrPrivateImagesService)}
            file={question.sflId}
            placeholder={<Picture name="core/placeholder_large" />}
          />
        </div>
      )}
      <h2 ref={heading} id={id} tabIndex={-1}>
        {required && edition.requiredTitle ? t(edition.requiredTitle, { question: text }) : text}
      </h2>
      {above && <p className={styles.note}>{t(above)}</p>}
      <ViewKey value={edition.key}>
        <Control field={field} question={question} edition={edition} />
      </ViewKey>
      {below && <p className={styles.note}>{t(below)}</p>}
    </FormView>
  )
}
