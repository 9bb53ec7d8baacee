import type { Module } from '../../core/module'
import { link } from '../../core/navigation/link'
import { Identifier } from './identifier'
import { IdentifiersRepository } from './identifiersRepository'
import { identifiers } from './routes'

export const identifiersModule: Module = {
  name: 'identifiers',
  services: (services) => services.lazy(IdentifiersRepository, () => new IdentifiersRepository()),
  models: [Identifier],
  links: [link({ path: '/cards', opens: identifiers, for: 'member' })],
}
