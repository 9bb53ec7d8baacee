import type { Module } from '../../core/module'
import { link } from '../../core/navigation/link'
import { refuelingInit } from './routes'

export const refuelingModule: Module = {
  name: 'refueling',
  links: [link({ path: '/refueling', opens: refuelingInit })],
}
