import { execSync } from 'node:child_process'
import { existsSync, mkdirSync } from 'node:fs'

/** Installs packages where the machine is one of Debian's and ours to change. */
export function installFromDebian(/** @type {string[]} */ ...names) {
  if (!existsSync('/etc/debian_version') || process.getuid?.() !== 0) return
  // Small images come without it, and Java's package fails where it can't leave its manual.
  mkdirSync('/usr/share/man/man1', { recursive: true })
  execSync(`apt-get update && apt-get install -y --no-install-recommends ${names.join(' ')}`, { stdio: 'inherit' })
}
