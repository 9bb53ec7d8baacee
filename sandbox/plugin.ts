import type { IncomingMessage, ServerResponse } from 'node:http'
import { getRequestListener } from '@hono/node-server'
import type { Plugin } from 'vite'
import { createSandbox } from './sandbox.ts'

type Handler = (request: IncomingMessage, response: ServerResponse, next: () => void) => void

const ours = /^\/(b2c|ccms-api|ws\/rest|partners|pictures|outside|desk)(\/|\?|$)/

function answer(): Handler {
  const { app, store } = createSandbox()
  const listener = getRequestListener(app.fetch)
  return (request, response, next) => {
    const path = request.url ?? ''
    if (!ours.test(path)) next()
    else if (store.network === 'none' && !path.startsWith('/desk')) request.socket.destroy()
    else listener(request, response)
  }
}

/** The back ends answer in the process and at the address of the app, while developing and for the built app. */
export const sandbox = (): Plugin => ({
  name: 'sandbox',
  configureServer: (server) => void server.middlewares.use(answer()),
  configurePreviewServer: (server) => void server.middlewares.use(answer()),
})
