import type { Plugin } from 'vite'
import { ahead, deviceDatabase, lastScreenEntry } from '../src/core/device/browser/ahead.ts'

/** The page's first script names the files that the next one asks for, so that a slow line brings all of them at once. */
export const preload = (): Plugin => ({
  name: 'preload',
  transformIndexHtml: {
    order: 'post',
    handler(html, { bundle, chunk }) {
      const wanted = new Set<string>()
      const add = (file: string) => {
        const part = bundle?.[file]
        if (part?.type !== 'chunk' || part === chunk || wanted.has(file)) return
        wanted.add(file)
        part.imports.forEach(add)
      }
      // What a browser or a shell needs now and then is small, and comes when it does.
      const start = /\/(start|client|de)-/
      chunk?.dynamicImports.filter((file) => start.test(file)).forEach(add)
      if (!wanted.size) return
      const given = JSON.stringify([[...wanted].map((file) => `/${file}`), deviceDatabase, lastScreenEntry])
      // Before the styles, for which the browser would keep it waiting.
      return html.replace('<script ', `<script>(${ahead})(...${given})</script>\n    <script `)
    },
  },
})
