import type { Plugin } from 'vite'
import { ahead, deviceDatabase, lastScreenEntry } from '../src/core/device/browser/ahead.ts'

/** The page's first script names the files that the next one asks for, so that a slow line brings all of them at once. */
export const preload = (): Plugin => ({
  name: 'preload',
  transformIndexHtml: {
    order: 'post',
    handler(html, { bundle, chunk, path }) {
      if (!bundle || path !== '/index.html') return
      const known = new Set([chunk?.fileName])
      /** These files, and all that they can't do without. */
      const withImports = (files: readonly string[]): string[] =>
        files.flatMap((file) => {
          const part = bundle[file]
          if (part?.type !== 'chunk' || known.has(file)) return []
          known.add(file)
          const styles = [...(part.viteMetadata?.importedCss ?? [])].map((style) => `/${style}`)
          return [`/${file}`, ...styles, ...withImports(part.imports)]
        })
      const files = withImports(Object.keys(bundle).filter((file) => /\/(start|client|de)-.*\.js$/.test(file)))
      const given = JSON.stringify([files, deviceDatabase, lastScreenEntry])
      // Behind the small file that everything begins with, and before the styles, for which the browser would keep it waiting.
      return html.replace(
        /<script type="module".*?<\/script>/,
        (own) => `${own}\n    <script>(${ahead})(...${given})</script>`,
      )
    },
  },
})
