import { useEffect, useRef } from 'react'
import { debounceTime, skip } from 'rxjs'
import type { Field } from '../../ui/fields/field'
import type { VyrSecurityQuestionDatabaseModel } from '../securityQuestions'

/** Whoever has chosen a question answers it next. The element with this reference holds the field for the answer alone. */
export function useAnswerNext<E extends HTMLElement>(
  question: Field<VyrSecurityQuestionDatabaseModel | null>,
  answer: Field,
) {
  const place = useRef<E>(null)
  useEffect(() => {
    // The sheet is still on its way out.
    const choosing = question.changes.pipe(skip(1), debounceTime(500)).subscribe((chosen) => {
      if (chosen && !answer.value) place.current?.querySelector('input')?.focus()
    })
    return () => choosing.unsubscribe()
  }, [question, answer])
  return place
}
