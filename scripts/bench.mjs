import { findChromium } from './chromium.mjs'
import { installPackages } from './install.mjs'

installPackages()
const chromium = findChromium()
const { build, preview } = await import('vite')
const { start } = await import('../bench/start.mjs')
const { database } = await import('../bench/database.mjs')
const { list } = await import('../bench/list.mjs')
const { map } = await import('../bench/map.mjs')
const { size } = await import('../bench/size.mjs')
const { texts } = await import('../bench/texts.mjs')

const outDir = 'out/bench'
await build({ logLevel: 'warn', build: { outDir, emptyOutDir: true } })
// Apart, so that the app is the one that ships: it would share its files with them.
await build({
  logLevel: 'warn',
  base: '/pages/',
  publicDir: false,
  build: {
    outDir: `${outDir}/pages`,
    rolldownOptions: { input: ['bench/word.html', 'bench/list.html', 'bench/map.html', 'bench/database.html'] },
  },
})
const server = await preview({ build: { outDir }, preview: { port: 4400 }, logLevel: 'warn' })
const address = server.resolvedUrls?.local[0] ?? ''
const benches = { size: () => size(outDir), texts: () => texts(chromium), start, list, map, database }
const wanted = process.argv.slice(2)
let failed = false
// One after another: each needs the machine for itself.
for (const [name, bench] of Object.entries(benches)) {
  if (wanted.length && !wanted.includes(name)) continue
  for await (const { what, ratio, limit, detail } of await bench(address, chromium)) {
    console.log(`${what.padEnd(36)} ${ratio.toFixed(2)} (at most ${limit.toFixed(2)})  ${detail}`)
    failed ||= ratio > limit
  }
}
await server.close()
process.exit(failed ? 1 : 0)
