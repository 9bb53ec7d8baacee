import { expect, test } from 'vitest'
import { Services } from './services'

class Greeting {
  text = 'Hello'
}
class Local extends Greeting {
  override text = 'Moin'
}

test('the last registration wins, and a lazy object is made once for all', () => {
  const services = new Services()
  services.lazy(Greeting, () => new Greeting())
  expect(services.get(Greeting).text).toBe('Hello')
  services.lazy(Local, () => new Local())
  services.lazy(Greeting, () => services.get(Local))
  expect(services.get(Greeting).text).toBe('Moin')
  expect(services.get(Greeting)).toBe(services.get(Local))
})

test('what nobody registered is named', () => {
  expect(() => new Services().get(Greeting)).toThrow('Greeting')
})
