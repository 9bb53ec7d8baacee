import { local, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'

/** What a member has answered so far: it waits for him when the phone has ended the app, or the back end his session. */
export class BegunSurvey extends defineModel(
  'BegunSurveyDatabaseModel',
  () => ({
    /** As `SurveyAnswersState` writes them. */
    answers: local(text()),
    code: local(text()),
    /** The question that he was at. */
    step: local(text()),
  }),
  { id: 'code', boundTo: 'member' },
) {}
