import { expect, test } from 'vitest'
import { services } from '../../core/services'
import { FormValidators } from '../../core/ui/fields/formValidators'
import { QuestionFormModel } from './questionFormModel'
import { SurveyAnswerChoice, SurveyQuestion } from './survey'

services.lazy(FormValidators, () => new FormValidators({} as never))

const choice = (values: Partial<SurveyAnswerChoice>) => new SurveyAnswerChoice(values)
const [card, nameless] = [choice({ id: 1, code: 'CARD', answer: 'Karte' }), choice({ id: 2 })]
const [onlyCode, onlyAnswer] = [choice({ id: 3, code: 'C' }), choice({ id: 4, answer: 'A' })]
const answerChoices = [card, nameless, onlyCode, onlyAnswer]
const evening = new Date(2026, 11, 28, 17, 5, 9)

const open = (question: Partial<SurveyQuestion>) =>
  new QuestionFormModel(new SurveyQuestion({ questionId: 1, question: 'Na?', required: true, ...question }))

const ask = (question: Partial<SurveyQuestion>, value?: unknown) => {
  const before = open(question)
  if (value !== undefined) before.field.value = value
  // The phone has ended the app meanwhile.
  const model = open(question)
  model.plain = JSON.parse(JSON.stringify(before.plain))
  return { answers: model.answers, mayGoOn: model.field.problem === null }
}

test.each<[string, Partial<SurveyQuestion>, unknown, readonly string[]]>([
  ['a score, whatever the type', { displayMode: 'NPS', type: 'M', answerChoices }, '10', ['10']],
  ['each choice', { type: 'M', answerChoices }, [onlyCode, card, nameless], ['C', 'Karte', '2']],
  ['one choice', { type: 'L', answerChoices }, card, ['CARD']],
  ['a choice without a code', { type: 'L', answerChoices }, onlyAnswer, ['A']],
  ['a choice in place of a text', { type: 'S', answerChoices }, card, ['CARD']],
  ['a text', { type: 'S', validateRegexp: '^\\d{5}$' }, '50667', ['50667']],
  ['a text for a pattern that only the back end reads', { type: 'S', validateRegexp: '(?i)[' }, 'x', ['x']],
  ['a long text', { type: 'T' }, 'a\nb ', ['a\nb ']],
  ['a whole number, however long', { type: 'I' }, '0012345678901234567890', ['12345678901234567890']],
  ['a whole number that fits', { type: 'I', validateRegexp: '^\\d$' }, '7', ['7']],
  ['a number as it is typed here', { type: 'R', validateRegexp: ',' }, '3,75', ['3.75']],
  ['a round number', { type: 'R' }, '12', ['12.0']],
  ['no', { type: 'B' }, ['0'], ['0']],
  ['a date', { type: 'D' }, evening, ['2026-12-28']],
  ['a date and its time', { type: 'C' }, evening, ['2026-12-28 17:05:09']],
])('%s is sent as the back end reads it', (_, question, value, answers) => {
  expect(ask(question, value)).toEqual({ answers, mayGoOn: true })
})

test.each<[string, Partial<SurveyQuestion>, unknown, boolean]>([
  ['without an answer', { type: 'S' }, undefined, false],
  ['without an answer that nobody needs', { type: 'R', required: false }, undefined, true],
  ['with a text that doesn’t fit', { type: 'S', validateRegexp: '^\\d{5}$' }, '5066', false],
  ['with half a number', { type: 'R', required: false }, '3,7x', false],
  ['with a number that doesn’t fit', { type: 'I', validateRegexp: '^\\d$' }, '77', false],
  ['of an unknown kind', { type: 'DRAWING' }, undefined, true],
  ['without choices', { type: 'M', answerChoices: [] }, undefined, true],
  ['without words', { type: 'S', question: null }, undefined, true],
])('a question %s sends nothing, and lets the member go on: %s', (_, question, value, mayGoOn) => {
  expect(ask(question, value)).toEqual({ answers: [], mayGoOn })
})
