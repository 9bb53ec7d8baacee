import type { Module } from '../../core/module'
import { Identifier } from './identifier'
import { IdentifiersRepository } from './identifiersRepository'

export const identifiersModule: Module = {
  name: 'identifiers',
  services: (services) => services.lazy(IdentifiersRepository, () => new IdentifiersRepository()),
  models: [Identifier],
}
