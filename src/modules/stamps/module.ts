import type { Module } from '../../core/module'
import { link, text } from '../../core/navigation/link'
import { stampDetails, stampsList } from './routes'

export const stampsModule: Module = {
  name: 'stamps',
  links: [
    link({ path: '/stamps', opens: stampsList }),
    link({ path: '/stamps/*', opens: stampDetails, args: text('code') }),
  ],
}
