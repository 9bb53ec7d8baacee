import type { Module } from '../../core/module'
import { link } from '../../core/navigation/link'
import { benefits } from './routes'

export const benefitsModule: Module = {
  name: 'benefits',
  links: [link({ path: '/benefits', opens: benefits })],
}
