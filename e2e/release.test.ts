import { readdirSync, readFileSync } from 'node:fs'
import { build, type Plugin } from 'vite'
import { beforeAll, expect, test, vi } from 'vitest'

/** The files of a release as it ships, by their names. */
async function release(outDir: string, ...plugins: Plugin[]) {
  await build({ plugins, build: { outDir, emptyOutDir: true }, logLevel: 'warn' })
  return new Map(
    readdirSync(`${outDir}/assets`).map((name) => [name, readFileSync(`${outDir}/assets/${name}`, 'base64')]),
  )
}

let before: ReadonlyMap<string, string>
beforeAll(async () => {
  vi.stubEnv('NODE_ENV', 'production')
  before = await release('out/release')
})

test.each([
  ['colour', '/theme/base.css', /$/, '.new { color: red }'],
  ['word', '/translations/de.json', 'Abbrechen', 'Lieber nicht'],
])(
  'a release with a new %s changes few files, and none that keeps its name: browsers never ask for that again',
  async (_, file, old, next) => {
    const after = await release('out/next-release', {
      name: 'change',
      enforce: 'pre',
      transform: (code, id) => (id.split('?')[0]!.endsWith(file) ? code.replace(old, next) : undefined),
    })
    const changed = [...after.keys()].filter((name) => before.get(name) !== after.get(name))
    expect(changed.filter((name) => before.has(name))).toEqual([])
    expect(changed.length).toBeGreaterThan(0)
    expect(changed.length).toBeLessThan(10)
  },
)
