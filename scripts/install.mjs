import { execFileSync } from 'node:child_process'
import { statSync } from 'node:fs'

const changed = (/** @type {string} */ file) => statSync(file, { throwIfNoEntry: false })?.mtimeMs ?? 0
// Without its warnings: Capacitor's command wants a newer Node, which `npm run native` brings.
const npm = (/** @type {string} */ command, /** @type {string} */ cwd) =>
  execFileSync('npm', [command, '--loglevel=error'], { cwd, stdio: 'inherit', shell: process.platform === 'win32' })

/** Installs the packages of a folder when their lock has changed since the last time. */
export function installPackages(folder = '.') {
  const [major = 0, minor = 0] = process.versions.node.split('.').map(Number)
  if (major < 20 || (major === 20 && minor < 19)) {
    console.error(`Node ${process.versions.node} is too old: install 20.19 or later from nodejs.org.`)
    process.exit(1)
  }
  if (changed(`${folder}/node_modules/.package-lock.json`) >= changed(`${folder}/package-lock.json`)) return
  try {
    npm('ci', folder)
  } catch {
    npm('install', folder)
  }
}
