import { execFileSync } from 'node:child_process'
import { statSync } from 'node:fs'

const changed = (/** @type {string} */ file) => statSync(file, { throwIfNoEntry: false })?.mtimeMs ?? 0
// Without its warnings: Capacitor's command wants a newer Node, which `npm run native` brings.
const npm = (/** @type {string} */ command) =>
  execFileSync('npm', [command, '--loglevel=error'], { stdio: 'inherit', shell: process.platform === 'win32' })

/** Installs the packages when the lock has changed since the last time. */
export function installPackages() {
  const [major = 0, minor = 0] = process.versions.node.split('.').map(Number)
  if (major < 20 || (major === 20 && minor < 19)) {
    console.error(`Node ${process.versions.node} is too old: install 20.19 or later from nodejs.org.`)
    process.exit(1)
  }
  if (changed('node_modules/.package-lock.json') >= changed('package-lock.json')) return
  try {
    npm('ci')
  } catch {
    npm('install')
  }
}
