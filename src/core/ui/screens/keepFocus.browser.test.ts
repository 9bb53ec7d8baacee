import { expect, test } from 'vitest'
import { keepFocus } from './keepFocus'

test('the focus stays on the page when the focused button gives way to the next step', async () => {
  const stop = keepFocus(document)
  document.body.innerHTML = '<div data-state="top"><main tabindex="-1"><button>Weiter</button><input></main></div>'
  const [main, button, input] = ['main', 'button', 'input'].map((name) => document.querySelector<HTMLElement>(name)!)
  button!.focus()
  button!.replaceWith(document.createElement('button'))
  await expect.poll(() => document.activeElement).toBe(main)

  // Who has gone on by himself is left alone.
  const next = document.querySelector('button')!
  next.focus()
  next.remove()
  input!.focus()
  await new Promise((resolve) => setTimeout(resolve))
  expect(document.activeElement).toBe(input)
  stop()
})
