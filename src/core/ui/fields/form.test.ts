import { expect, test, vi } from 'vitest'
import { Field, SecretField } from './field'
import { FieldValidator } from './fieldValidator'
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

test.each([
  ['a name', new Field('', new FieldValidator()), ['Erika']],
  ['a password', new SecretField('', new FieldValidator()), [' ', 'Erika ']],
])('blanks are no name, and the one that a keyboard puts behind it isn’t sent: %s', async (_, field, expected) => {
  const sent: string[] = []
  const form = new Form(() => sent.push(field.value))
  form.add(field)
  for (const typed of [' ', 'Erika ']) {
    field.value = typed
    expect(field.value).toBe(typed)
    await form.submit()
  }
  expect(sent).toEqual(expected)
})

test('a form whose patterns never come is sent all the same', async () => {
  vi.useFakeTimers()
  const send = vi.fn()
  const form = new Form(send)
  form.add(new Field('Mira', new Promise<null>(() => {})))
  const submitted = form.submit()
  await vi.runAllTimersAsync()
  await submitted
  expect(send).toHaveBeenCalledOnce()
  vi.useRealTimers()
})

test.each([
  ['is sent, and waits visibly', false, ['Mira']],
  ['isn’t sent once the member has left it', true, []],
])('a form whose patterns are slow to come %s', async (_, left, expected) => {
  let arrive = () => {}
  const name = new Field('Mira', new Promise<null>((resolve) => (arrive = () => resolve(null))))
  const sent: string[] = []
  const form = new Form(() => sent.push(name.value))
  const leave = form.add(name)
  const submitted = form.submit()
  await expect.poll(() => form.waiting()).toBe(true)
  if (left) leave()
  arrive()
  await submitted
  expect(sent).toEqual(expected)
  expect(form.waiting()).toBe(false)
})
