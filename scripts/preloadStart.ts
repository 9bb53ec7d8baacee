import type { HtmlTagDescriptor, Plugin, Rolldown } from 'vite'

/** Lets the browser fetch the app while its entry point shows the last screen. */
export const preloadStart = (): Plugin => ({
  name: 'preload-start',
  transformIndexHtml: {
    order: 'post',
    handler(html, { bundle = {} }) {
      if (!html.includes('id="splash"')) return
      const files = new Set<string>()
      const add = (chunk: Rolldown.OutputChunk) => {
        if (files.has(chunk.fileName)) return
        files.add(chunk.fileName)
        for (const name of chunk.imports) add(bundle[name] as Rolldown.OutputChunk)
        // A later style sheet wins: those of the more general modules come first.
        for (const css of chunk.viteMetadata?.importedCss ?? []) files.add(css)
      }
      for (const output of Object.values(bundle))
        if (output.type === 'chunk' && output.facadeModuleId?.endsWith('/src/app/start.tsx')) add(output)
      return [...files]
        .filter((file) => !html.includes(file))
        .map(
          (file): HtmlTagDescriptor => ({
            tag: 'link',
            attrs: file.endsWith('.css')
              ? { rel: 'stylesheet', crossorigin: true, href: `/${file}` }
              : { rel: 'modulepreload', crossorigin: true, href: `/${file}` },
            injectTo: 'head',
          }),
        )
    },
  },
})
