import { readFileSync } from 'node:fs'
import { runInNewContext } from 'node:vm'
import type { Settings } from '../src/app/settings.ts'

/** The keys that the app is given are the keys that the back ends ask for. */
export function readSettings(file = 'public/settings.js'): Settings {
  const context: { settings?: Settings } = {}
  runInNewContext(readFileSync(file, 'utf8'), context)
  if (!context.settings) throw new Error(`${file} sets nothing`)
  return context.settings
}
