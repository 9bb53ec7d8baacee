import { createHash } from 'node:crypto'
import type { Plugin } from 'vite'

/**
 * What may run in the built page: the app's own scripts, the barcode reader's WebAssembly, the map's worker, and Google's
 * script for its wallet. Whatever else finds its way into the page stays text.
 */
const policy = (own: string) =>
  [
    // On iPhones the shell gives the app an address of its own kind, which 'self' may not cover.
    `script-src 'self' capacitor: 'wasm-unsafe-eval' https://pay.google.com ${own}`,
    "worker-src 'self' capacitor: blob:",
    "object-src 'none'",
    "base-uri 'none'",
  ].join('; ')

/** The scripts that stand in the page itself, each by its text: another one doesn't run. */
const standing = (html: string) =>
  Array.from(html.matchAll(/<script(?: type="importmap")?>(.*?)<\/script>/gs), ([, text = '']) => {
    return `'sha256-${createHash('sha256').update(text).digest('base64')}'`
  }).join(' ')

export const contentSecurityPolicy = (): Plugin => ({
  name: 'content-security-policy',
  // While developing, Vite has scripts of its own in the page.
  apply: 'build',
  generateBundle: {
    order: 'post',
    handler(_, bundle) {
      const page = bundle['index.html']
      if (page?.type !== 'asset') return
      const html = String(page.source)
      page.source = html.replace(
        '<head>',
        `<head>\n    <meta http-equiv="Content-Security-Policy" content="${policy(standing(html))}" />`,
      )
    },
  },
})
