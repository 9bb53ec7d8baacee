import { spawnSync } from 'node:child_process'
import { installFromDebian } from './debian.mjs'

const packages = ['xvfb', 'gjs', 'gir1.2-webkit2-4.1']

const look = `
  imports.gi.versions.WebKit2 = '4.1'
  if (!imports.gi.WebKit2 || !imports.gi.GLib.find_program_in_path('Xvfb')) throw new Error('missing')`
const isThere = () => spawnSync('gjs', ['-c', look]).status === 0

/** Whether the tests can open Safari's engine, which only Debian's packages bring. */
export function findWebKit() {
  if (isThere()) return true
  try {
    installFromDebian(...packages)
  } catch {}
  if (isThere()) return true
  console.error(`WebKit isn't tried here: it needs Debian's packages ${packages.join(', ')}.`)
  // Where each change is tried, it has to be.
  if (process.env.CI) process.exit(1)
  return false
}
