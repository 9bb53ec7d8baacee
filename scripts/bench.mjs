import { findChromium } from './chromium.mjs'
import { installPackages } from './install.mjs'

installPackages()
const chromium = findChromium()
const { build, preview } = await import('vite')
const { start } = await import('../bench/start.mjs')
const { list } = await import('../bench/list.mjs')
const { texts } = await import('../bench/texts.mjs')

const outDir = 'out/bench'
await build({
  logLevel: 'warn',
  build: {
    outDir,
    emptyOutDir: true,
    rolldownOptions: { input: ['index.html', 'bench/word.html', 'bench/list.html'] },
  },
})
const server = await preview({ build: { outDir }, preview: { port: 4400 }, logLevel: 'warn' })
const address = server.resolvedUrls?.local[0] ?? ''
const results = [...(await texts(chromium)), ...(await start(address, chromium)), ...(await list(address, chromium))]
await server.close()

for (const { what, ratio, limit, detail } of results)
  console.log(`${what.padEnd(36)} ${ratio.toFixed(2)} (at most ${limit})  ${detail}`)
process.exit(results.some(({ ratio, limit }) => ratio > limit) ? 1 : 0)
