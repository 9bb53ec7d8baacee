import { readdirSync, statSync } from 'node:fs'
import { join } from 'node:path'

const most = 360_000

/** The file with which the app starts has every feature's records and calls, and no screen. It knows no noise. */
export function size(/** @type {string} */ outDir) {
  const assets = join(outDir, 'assets')
  const start = readdirSync(assets).find((name) => /^start-.*\.js$/.test(name))
  if (!start) throw new Error('The bundle has no file for the start')
  const bytes = statSync(join(assets, start)).size
  return [{ what: 'size of the start', ratio: bytes / most, limit: 1, detail: `${Math.round(bytes / 1000)} KB` }]
}
