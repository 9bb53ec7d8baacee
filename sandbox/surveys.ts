/*
 * Offers a fixed set of surveys, checks the answers that a member sends in, records them and
 * credits the points. A question has no id of its own: its position, counted from 1, is its
 * number, and answers refer to it by that. The platform and the gateway get the same routes over
 * the same records, so a survey filled in through one counts as filled in for the other. A filling
 * is recorded only after all its answers have passed, and the points come last.
 */
import { type Feature, invalid, notFound } from './backEnds.ts'
import { movePoints } from './points.ts'
import { hasEverything, hasNothing, instant, type Member } from './store.ts'

interface Choice {
  id: number | null
  code: string | null
  name: string | null
  answer: string | null
  sflId: string | null
}
interface Question {
  question: string | null
  type: string
  displayMode?: 'NPS'
  required?: boolean
  /**
   * Applies on top of the form that the type demands, and only to questions without choices.
   */
  validateRegexp?: string
  sflId?: string
  answerChoices?: readonly Choice[]
}
interface Survey {
  code: string
  name: string
  description: string | null
  /** In points. */
  reward?: number
  /**
   * If absent, a member can fill in the survey only once.
   */
  repeatable?: boolean
  questions: readonly Question[]
}

/**
 * Ids count up from `first`: with 21, CARD is 21, COUPONS 22 and PAY 23. The codes must not be
 * whole numbers, since an object lists such keys first and the order would change.
 */
const choices = (first: number, names: Record<string, string>, pictures: Record<string, string> = {}) =>
  Object.entries(names).map(([code, name], at) => ({
    id: first + at,
    code,
    name,
    answer: name,
    sflId: pictures[code] ?? null,
  }))

const all: readonly Survey[] = [
  {
    code: 'SURVEY_APP',
    name: 'Wie gefällt dir die App?',
    description: 'Zwölf kurze Fragen, 100 Punkte für dich',
    reward: 100,
    questions: [
      {
        question: 'Wie wahrscheinlich empfiehlst du die App weiter?',
        type: 'I',
        displayMode: 'NPS',
        required: true,
        sflId: 'surveys/app.webp',
      },
      {
        question: 'Was nutzt du?',
        type: 'M',
        required: true,
        answerChoices: choices(
          21,
          { CARD: 'Karte', COUPONS: 'Coupons', PAY: 'Zahlen per App' },
          { CARD: 'surveys/points-card.webp', COUPONS: 'surveys/voucher.webp', PAY: 'surveys/fuel.webp' },
        ),
      },
      {
        question: 'Wie oft tankst du?',
        type: 'L',
        answerChoices: choices(31, { W: 'Jede Woche', M: 'Jeden Monat', S: 'Seltener' }),
      },
      { question: 'Deine Postleitzahl', type: 'S', required: true, validateRegexp: '^[0-9]{5}$' },
      { question: 'Was sollen wir besser machen?', type: 'T' },
      { question: 'Wie viele Autos habt ihr?', type: 'I', required: true, validateRegexp: '^[0-9]{1,2}$' },
      { question: 'Wie viel verbraucht dein Auto auf 100 km?', type: 'R', required: true },
      { question: 'Fährst du elektrisch?', type: 'B', required: true },
      { question: 'Seit wann hast du dein Auto?', type: 'D', required: true },
      { question: 'Wann warst du zuletzt bei uns?', type: 'C' },
      {
        question: 'Welchen Kraftstoff tankst du?',
        type: 'S',
        answerChoices: choices(111, { DIESEL: 'Diesel', E10: 'Super E10', E5: 'Super E5' }),
      },
      // Of a kind that only newer apps know.
      { question: 'Zeichne deine Lieblingsstation.', type: 'DRAWING', required: true },
    ],
  },
  {
    code: 'SURVEY_SHOP',
    name: 'Dein Kaffee bei uns',
    description: 'Eine Frage',
    reward: 50,
    questions: [
      {
        question: 'Wie schmeckt dir unser Kaffee?',
        type: 'L',
        required: true,
        answerChoices: choices(41, { GOOD: 'Sehr gut', FINE: 'Geht so', BAD: 'Gar nicht' }),
      },
    ],
  },
  { code: 'SURVEY_SERVICE', name: 'Unser Service', description: null, questions: [{ question: 'Lob?', type: 'T' }] },
  {
    code: 'SATISFACTION',
    name: 'Wie war dein Besuch?',
    description: null,
    repeatable: true,
    questions: [
      { question: 'Wie zufrieden warst du?', type: 'I', displayMode: 'NPS', required: true },
      { question: 'Möchtest du uns noch etwas sagen?', type: 'T' },
    ],
  },
]

/**
 * The dates are worked out on each call, so a survey always began 30 days ago and has 60 to go.
 * The reward is not sent as a field.
 */
const listed = ({ code, name, description, repeatable = false }: Survey) => ({
  code,
  name,
  description,
  startDate: instant(-30, '00:00:00'),
  endDate: instant(60, '23:59:59'),
  status: 'A',
  statusName: 'Aktiv',
  repeatable,
})

/** What an answer of each type must look like. */
const forms: Readonly<Record<string, RegExp>> = {
  NPS: /^(\d|10)$/,
  I: /^-?\d+$/,
  R: /^-?\d+\.\d+(e[+-]\d+)?$/,
  B: /^[01]$/,
  D: /^\d{4}-\d\d-\d\d$/,
  C: /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/,
}

/**
 * The display mode goes before the type: an NPS question is of type I, yet takes only 0 to 10, so
 * "11" and "-1" fail. R insists on a decimal point, so "7.5" passes and "7" does not. Types
 * without a form, such as S and T, need at least one character.
 */
function isRight({ displayMode, type, answerChoices, validateRegexp }: Question, value: string) {
  // Type M is answered with the choice's text, the others with its code: "Karte" there, but "W"
  // for how often one fills up.
  if (answerChoices) return answerChoices.some((one) => value === (type === 'M' ? one.answer : one.code))
  return (forms[displayMode ?? type] ?? /./).test(value) && new RegExp(validateRegexp ?? '').test(value)
}

/**
 * Several choices for one question come as several of these with the same `questionId`.
 */
interface Answer {
  questionId: number
  answerValue: string
}
interface Filling {
  survey: { code: string } | null
  fillingDate: string
  answers: readonly Answer[]
}

/**
 * The sample survey cannot be repeated, so this member is refused it from the start.
 */
const begin = (member: Member): Filling[] =>
  hasEverything(member)
    ? [{ survey: { code: 'SURVEY_SERVICE' }, fillingDate: instant(-80, '17:05:00'), answers: [] }]
    : []

/** Questions to the members; who has answered gets his points. */
export const surveys: Feature = ({ platform, gateway, store }) => {
  // Returns the stored array itself, which is why the `push` below is enough to keep a filling.
  const filledBy = (member: Member) => store.of(member, 'surveys', begin)
  // Throws for an unknown code, so callers need not check the result.
  const find = (code: unknown) => {
    const survey = all.find((one) => one.code === code)
    if (!survey) throw notFound()
    return survey
  }

  for (const backEnd of [platform, gateway]) {
    backEnd.get('/me/surveys', ({ json, var: { member } }) => json(hasNothing(member) ? [] : all.map(listed)))
    backEnd.get('/me/surveys/:code', ({ req, json }) => {
      const survey = find(req.param('code'))
      // The question is spread last so that its own `required` wins over the default of false.
      // Moving a question in the list changes its number for the app and for the check of the
      // answers.
      const questions = survey.questions.map((one, at) => ({
        questionId: at + 1,
        name: `F${at + 1}`,
        order: at + 1,
        required: false,
        ...one,
      }))
      return json({ ...listed(survey), questions })
    })
    backEnd.get('/me/filled-surveys', ({ json, var: { member } }) =>
      json(filledBy(member).map(({ survey, fillingDate }) => ({ survey, fillingDate }))),
    )
    backEnd.post('/me/filled-surveys', async ({ req, body, var: { member } }) => {
      const { code, answers } = (await req.json()) as { code: string; answers: readonly Answer[] }
      const survey = find(code)
      const filled = filledBy(member)
      if (!survey.repeatable && filled.some((one) => one.survey?.code === code))
        throw invalid('Diese Umfrage hast du schon ausgefüllt.')
      // An optional question without an answer passes, because `every` holds for an empty list;
      // one that is answered must still fit. A DRAWING may be missing although it is required, or
      // an app that does not know this type could never finish the survey.
      for (const [at, question] of survey.questions.entries()) {
        const given = answers.filter(({ questionId }) => questionId === at + 1)
        const missing = question.required && !given.length && question.type !== 'DRAWING'
        if (missing || !given.every(({ answerValue }) => isRight(question, answerValue)))
          throw invalid(`Diese Antwort fehlt oder passt nicht: ${question.question}`)
      }
      filled.push({ survey: { code }, fillingDate: new Date().toISOString(), answers })
      // Surveys without a reward, such as SATISFACTION, move no points.
      if (survey.reward) movePoints(store, member, survey.reward, { type: 'PI', typeName: 'Umfrage' })
      return body(null, 204)
    })
  }
}
