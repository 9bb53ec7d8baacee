import { bool, date, list, local, long, made, optional, text } from '../../core/database/fields'
import { defineModel, stringHash } from '../../core/database/model'
import { searchText } from '../../core/database/searchText'

interface Choice {
  id: number | null
  code: string | null
}

export class SurveyAnswerChoice extends defineModel('VyrSurveyQuestionAnswerChoiceDatabaseModel', () => ({
  id: made(optional(long()), ({ id, code }: Choice) => id ?? (code ? stringHash(code) : null)),
  code: optional(text()),
  name: optional(text()),
  answer: optional(text()),
  sflId: optional(text()),
})) {}

export class SurveyQuestion extends defineModel('VyrSurveyQuestionDatabaseModel', () => ({
  questionId: optional(long()),
  name: optional(text()),
  question: optional(text()),
  type: optional(text()),
  displayMode: optional(text()),
  order: optional(long()),
  required: optional(bool()),
  validateRegexp: optional(text()),
  attId: optional(long()),
  sflId: optional(text()),
  dispAttValue: optional(bool()),
  answerChoices: optional(list(SurveyAnswerChoice)),
})) {}

export class Survey extends defineModel(
  'ExtSurveyDatabaseModel',
  () => ({
    code: text({ required: true }),
    name: optional(text()),
    description: optional(text()),
    status: optional(text()),
    statusName: optional(text()),
    startDate: optional(date()),
    endDate: optional(date()),
    /** When the member has filled it. */
    fillingDate: optional(date()),
    /** It can be filled again, such as after each visit. */
    repeatable: optional(bool(), { missing: false }),
    questions: optional(list(SurveyQuestion)),
    detailsLoaded: local(bool()),
    helperSearch: searchText(['name', 'description']),
  }),
  { id: 'code', boundTo: 'member', keep: ['questions'] },
) {}
