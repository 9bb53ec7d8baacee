/*
 * Serves a fixed list of questions, keeps each member's answers in a Map from question id to text,
 * and hands out a token once answers have been validated. The routes under /me work on the member
 * in the request's context, while those under /customer-security-questions find him by the login
 * in the path. All of them reach the answers through `answersOf`, which returns the same Map for a
 * member each time, so what one route writes the next one sees.
 */
import type { HonoRequest } from 'hono'
import { findMember } from './accounts.ts'
import { type Feature, invalid, notFound } from './backEnds.ts'
import { tokenFor } from './mails.ts'
import { hasEverything, type Member, type Store } from './store.ts'

/**
 * Ids follow the position, starting at 1. The sample answers refer to them, so a question put in
 * front would turn 'Bello' into the answer to another one.
 */
const questions = [
  'Wie hieß dein erstes Haustier?',
  'In welcher Stadt bist du geboren?',
  'Was war dein erstes Auto?',
].map((question, at) => ({ id: at + 1, question, status: 'A', statusName: 'Aktiv' }))

/** What a member has answered, by the question's id. */
export const answersOf = (store: Store, member: Member) =>
  store.of(
    member,
    'security answers',
    () =>
      new Map<number, string>(
        hasEverything(member)
          ? [
              [1, 'Bello'],
              [2, 'Köln'],
            ]
          : [],
      ),
  )

/** Questions that only the member can answer, for one who has forgotten his password. */
export const securityQuestions: Feature = ({ platform, store }) => {
  // Filters the fixed list and not the Map: the result keeps the list's order and carries the
  // questions without their answers.
  const answered = (member: Member) => questions.filter(({ id }) => answersOf(store, member).has(id))
  platform.get('/security-questions', ({ json }) => json(questions))
  platform.get('/me/security-questions', ({ json, var: { member } }) => json(answered(member)))

  // Both writes read the body here. The answer is stored trimmed because the validation trims what
  // it compares, and a blank one throws before anything is stored.
  const answerIn = async (req: HonoRequest) => {
    const { answer, questionId } = (await req.json()) as { answer?: string; questionId?: number }
    if (!answer?.trim()) throw invalid('Die Antwort fehlt.')
    return { answer: answer.trim(), questionId }
  }
  platform.post('/me/security-answers', async ({ req, body, var: { member } }) => {
    const { answer, questionId } = await answerIn(req)
    // `Number` matters, since a Map tells 2 from "2". A second answer to the same question
    // replaces the first.
    answersOf(store, member).set(Number(questionId), answer)
    return body(null, 204)
  })
  // Without this check a PUT would create an answer that was never given, and a DELETE would
  // report success for nothing.
  const idOfAnswer = (member: Member, id: number) => {
    if (!answersOf(store, member).has(id)) throw notFound()
    return id
  }
  platform.put('/me/security-answers/:id', async ({ req, body, var: { member } }) => {
    // The id is checked before the body is read, so an unknown id gives "not found" even if the
    // answer is blank too.
    const id = idOfAnswer(member, Number(req.param('id')))
    answersOf(store, member).set(id, (await answerIn(req)).answer)
    return body(null, 204)
  })
  platform.delete('/me/security-answers/:id', ({ req, body, var: { member } }) => {
    answersOf(store, member).delete(idOfAnswer(member, Number(req.param('id'))))
    return body(null, 204)
  })

  platform.get('/customer-security-questions/:login', ({ req, json }) =>
    json(answered(findMember(store, req.param('login')))),
  )
  platform.post('/customer-security-questions/:login/validate', async ({ req, json }) => {
    const member = findMember(store, req.param('login'))
    const { answers } = (await req.json()) as { answers: readonly { questionId: number; answer: string }[] }
    const known = answersOf(store, member)
    // Upper and lower case count: "bello" does not match "Bello".
    const isRight = answers.every(({ questionId, answer }) => known.get(questionId) === answer.trim())
    if (!isRight || answers.length < known.size) throw invalid('Diese Antwort stimmt nicht.')
    return json({ token: tokenFor(store, member) })
  })
}
