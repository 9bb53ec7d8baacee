import { createRoot } from 'react-dom/client'
import { afterEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import type { VyrSecurityQuestionDatabaseModel } from '../../core/reference/securityQuestions'
import type { RegistrationFormData } from './registrationFormData'
import { securityQuestionsPage } from './securityQuestionsPage'

const root = createRoot(document.body.appendChild(document.createElement('div')))
afterEach(() => root.unmount())

test('as many questions are wanted as the programme demands, also when one was added and another removed', async () => {
  const next = vi.fn()
  const answered = (questionId: number) => ({
    question: { questionId, question: `Frage ${questionId}` } as unknown as VyrSecurityQuestionDatabaseModel,
    answer: 'Bello',
  })
  const values = { securityQuestions: [answered(1), answered(2)] } as unknown as RegistrationFormData['values']
  const securityQuestions = { available: 4, required: 2 }
  const formData = { values, securityQuestions, validators: {}, steps: [], quick: false } satisfies RegistrationFormData
  const { body, panel } = securityQuestionsPage({ formData, next, act: async (action) => action() })
  root.render(
    <>
      {body}
      {panel}
    </>,
  )
  await page.getByRole('button', { name: 'Frage hinzufügen' }).click()
  await page.getByRole('button', { name: 'Löschen' }).first().click()
  await page.getByRole('button', { name: 'Weiter' }).click()
  await expect.element(page.getByLabelText(/Antwort/).nth(1)).toHaveAttribute('aria-invalid', 'true')
  await expect.element(page.getByText('mindestens 2 Sicherheitsfragen haben')).toBeVisible()
  expect(next).not.toHaveBeenCalled()
})
