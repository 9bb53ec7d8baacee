import type { Plugin } from 'vite'

/** The page names the files that its first script asks for, so that a slow line brings all of them at once. */
export const preload = (): Plugin => ({
  name: 'preload',
  transformIndexHtml: {
    order: 'post',
    handler(_, { bundle, chunk }) {
      const wanted = new Set<string>()
      const add = (file: string) => {
        const part = bundle?.[file]
        if (part?.type !== 'chunk' || part === chunk || wanted.has(file)) return
        wanted.add(file)
        part.imports.forEach(add)
      }
      chunk?.dynamicImports.forEach(add)
      return [...wanted].map((file) => ({
        tag: 'link',
        attrs: { rel: 'modulepreload', crossorigin: true, href: `/${file}` },
        injectTo: 'head',
      }))
    },
  },
})
