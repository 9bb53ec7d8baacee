import { createHash } from 'node:crypto'
import type { Plugin, Rolldown } from 'vite'

/** Nearly all others import from these. */
const common = new Set(['index', 'start', 'phone', 'client', 'de'])
const nameOf = ({ name }: Rolldown.PreRenderedChunk) =>
  common.has(name) ? 'assets/[name].js' : 'assets/[name]-[hash].js'
const isCommon = (file: string) => /^assets\/[^-]+\.js$/.test(file)

/**
 * Lets a release change only the files that it changes. Each file names the ones that it imports, and these bear a hash of
 * what is in them: one new word in a common one would change them all. So the others call it by a steady name, and the page
 * says which file that is.
 */
export function steadyNames(): Plugin {
  let base = '/'
  return {
    name: 'steady-names',
    apply: 'build',
    config: () => ({
      build: {
        modulePreload: {
          // The app begins with the common ones and their styles: no screen has to ask for them.
          resolveDependencies: (file, needed) =>
            needed.filter((one) => !isCommon(one) && (isCommon(file) || !/\/start-[\w-]+\.css$/.test(one))),
        },
        rolldownOptions: { output: { entryFileNames: nameOf, chunkFileNames: nameOf } },
      },
    }),
    configResolved(config) {
      base = config.base
    },
    generateBundle: {
      order: 'post',
      handler(_, bundle) {
        const imports: Record<string, string> = {}
        for (const [file, part] of Object.entries(bundle)) {
          if (part.type !== 'chunk' || !isCommon(file)) continue
          const hash = createHash('sha256').update(part.code).digest('base64url').slice(0, 8)
          const fileName = file.replace('.js', `-${hash}.js`)
          this.emitFile({ type: 'asset', fileName, source: part.code })
          delete bundle[file]
          imports[base + file] = base + fileName
        }
        const map = `<script type="importmap">${JSON.stringify({ imports })}</script>`
        for (const page of Object.values(bundle)) {
          if (page.type !== 'asset' || !page.fileName.endsWith('.html')) continue
          let html = String(page.source)
          for (const [file, there] of Object.entries(imports)) html = html.replaceAll(file, there)
          // Older browsers heed none that comes after the first file.
          page.source = html.replace('<head>', `<head>\n    ${map}`)
        }
      },
    },
  }
}
