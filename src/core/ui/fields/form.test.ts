import { expect, test } from 'vitest'
import { Field } from './field'
import { Form } from './form'

test('Enter pressed twice sends once, and what has been changed meanwhile is sent', async () => {
  const name = new Field('Mira')
  const sent: string[] = []
  const form = new Form(() => sent.push(name.value))
  form.add(name)
  await Promise.all([form.submit(), form.submit()])
  expect(sent).toEqual(['Mira'])
  name.value = 'Miriam'
  await form.submit()
  expect(sent).toEqual(['Mira', 'Miriam'])
})
