import type { Plugin } from 'vite'

/**
 * What may run in the built page: the app's own scripts, the barcode reader's WebAssembly, the map's worker, and Google's
 * script for its wallet. Whatever else finds its way into the page stays text.
 */
const policy = [
  // On iPhones the shell gives the app an address of its own kind, which 'self' may not cover.
  "script-src 'self' capacitor: 'wasm-unsafe-eval' https://pay.google.com",
  "worker-src 'self' capacitor: blob:",
  "object-src 'none'",
  "base-uri 'none'",
].join('; ')

export const contentSecurityPolicy = (): Plugin => ({
  name: 'content-security-policy',
  // While developing, Vite has scripts of its own in the page.
  apply: 'build',
  transformIndexHtml: (_, { path }) =>
    path === '/index.html'
      ? [{ tag: 'meta', attrs: { 'http-equiv': 'Content-Security-Policy', content: policy }, injectTo: 'head-prepend' }]
      : [],
})
