import type { IncomingMessage, ServerResponse } from 'node:http'
import { getRequestListener } from '@hono/node-server'
import type { Plugin } from 'vite'
import { createSandbox } from './sandbox.ts'
import { readSettings } from './settings.ts'
import { Store } from './store.ts'

type Handler = (request: IncomingMessage, response: ServerResponse, next: () => void) => void

// Links to stations lie at /partners/locations: these are the app's. The last five are the card provider, the wallet, the
// bank, the map's tiles and the road distances.
const ours =
  /^\/(b2c|ccms-api|ws\/rest|partners(?!\/locations)|pictures|outside|desk|client|wallet|bank|tiles|maps)(\/|\?|$)/

function answer(store: Store): Handler {
  const { app } = createSandbox(store)
  const listener = getRequestListener(app.fetch)
  return (request, response, next) => {
    const path = request.url ?? ''
    if (path === '/settings.js' && store.edition) {
      response.setHeader('Content-Type', 'text/javascript')
      response.end(`globalThis.settings = ${JSON.stringify({ ...readSettings(), edition: store.edition })}`)
    } else if (!ours.test(path)) next()
    else if (store.network === 'none' && !path.startsWith('/desk')) request.socket.destroy()
    else listener(request, response)
  }
}

/** Files that have another name in each version: a browser keeps them for good, as it will where the app is deployed. */
const lasting: Handler = (request, response, next) => {
  if (/^\/(assets|pictures-\w+)\//.test(request.url ?? '')) {
    response.setHeader('Cache-Control', 'public, max-age=31536000, immutable')
    // With it, a browser would keep one copy for the page and fetch another for its script.
    response.removeHeader('Vary')
  }
  next()
}

/** The back ends answer in the process and at the address of the app, while developing and for the built app. */
export const sandbox = (store = new Store()): Plugin => ({
  name: 'sandbox',
  configureServer: (server) => void server.middlewares.use(answer(store)),
  configurePreviewServer: (server) => void server.middlewares.use(lasting).use(answer(store)),
})
