import { build, type Plugin } from 'vite'

const fileNames = /<script type="importmap">.*?<\/script>\n/s

/**
 * Puts `src/first.ts` into the page itself, with the files that the next script asks for: so a slow line brings all of them
 * at once.
 */
export const firstScript = (): Plugin => ({
  name: 'first-script',
  apply: 'build',
  generateBundle: {
    order: 'post',
    async handler(_, bundle) {
      const page = bundle['index.html']
      if (page?.type !== 'asset') return
      const isOwn = (part: (typeof bundle)[string]) =>
        part.type === 'chunk' && part.isEntry && part.facadeModuleId?.endsWith('/index.html')
      const known = new Set([Object.values(bundle).find(isOwn)?.fileName])
      /** These files, and all that they can't do without. */
      const withImports = (files: readonly string[]): string[] =>
        files.flatMap((file) => {
          const part = bundle[file]
          if (part?.type !== 'chunk' || known.has(file)) return []
          known.add(file)
          const styles = [...(part.viteMetadata?.importedCss ?? [])].map((style) => `/${style}`)
          return [`/${file}`, ...styles, ...withImports(part.imports)]
        })
      const script = await compile(
        withImports(Object.keys(bundle).filter((file) => /\/(start|client|de|browserPhone)-.*\.js$/.test(file))),
      )
      const html = String(page.source)
      const [map = ''] = fileNames.exec(html) ?? []
      // Before everything that the browser asks for: each file keeps it waiting. Only what names the files comes earlier:
      // older browsers heed none after the first of them.
      page.source = html
        .replace(map, '')
        .replace(/<meta charset.*?>/, (own) => `${own}\n    ${map}<script>${script}</script>`)
      // Nobody asks for it: it stands in the page.
      delete bundle['importmap.json']
    },
  },
})

async function compile(startFiles: readonly string[]) {
  const built = await build({
    configFile: false,
    publicDir: false,
    logLevel: 'warn',
    define: { startFiles: JSON.stringify(startFiles) },
    build: {
      write: false,
      target: ['chrome119', 'safari16.4'],
      rolldownOptions: { input: 'src/first.ts', output: { format: 'iife' } },
    },
  })
  const [code] = [built].flat().flatMap((one) => ('output' in one ? one.output : []))
  if (code?.type !== 'chunk') throw new Error('The first script has not been built')
  return code.code.trim()
}
