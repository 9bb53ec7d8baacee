import { expect, test } from 'vitest'
import { StepsScreenModel } from './stepsScreenModel'

class Steps extends StepsScreenModel<'number' | 'code' | 'password'> {
  check = (_right: boolean) => {}

  constructor() {
    super(['number', 'code', 'password'])
    this.forward()
  }

  async next() {
    const checked = new Promise((resolve, reject) => {
      this.check = (right) => (right ? resolve(null) : reject())
    })
    if (await this.act(() => checked)) this.forward()
  }
}

test.each([
  [true, 'password'],
  [false, 'code'],
])('who goes back while his code is checked stays until it is known: right %s, then %s', async (right, step) => {
  const model = new Steps()
  const going = model.next()
  expect([model.mayLeave(), model.step]).toEqual([false, 'code'])
  model.check(right)
  await going
  expect(model.step).toBe(step)
})
