import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Plugin } from 'vite'
import { makeArtwork } from './make.ts'

const out = 'assets/out'

/** Draws the artwork before anything is built. Pictures are files of their own, which a page asks for by name. */
export function artwork(): Plugin {
  let folder = ''
  return {
    name: 'artwork',
    async config(_, { command }) {
      const version = await makeArtwork(out)
      folder = `pictures-${version}`
      return {
        define: { 'import.meta.env.PICTURES': JSON.stringify(command === 'build' ? `/${folder}` : `/${out}/pictures`) },
      }
    },
    generateBundle() {
      const pictures = join(out, 'pictures')
      for (const name of readdirSync(pictures, { recursive: true, encoding: 'utf8' }))
        if (name.endsWith('.svg'))
          this.emitFile({
            type: 'asset',
            fileName: `${folder}/${name.replaceAll('\\', '/')}`,
            source: readFileSync(join(pictures, name)),
          })
    },
  }
}
