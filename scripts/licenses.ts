import { existsSync, readdirSync, readFileSync } from 'node:fs'
import type { Plugin } from 'vite'

const name = 'virtual:licenses'

interface Locked {
  dev?: boolean
  version?: string
  license?: string
}

/** The licence as the package brings it, or its name. */
function licenseOf(folder: string, { license = '' }: Locked) {
  const file = existsSync(folder) && readdirSync(folder).find((one) => /^licen[cs]e/i.test(one))
  return file ? readFileSync(`${folder}/${file}`, 'utf8').trim() : license
}

/** Gives the app the packages that ship with it, each with its licence. */
export const licenses = (): Plugin => ({
  name: 'licenses',
  resolveId: (id) => (id === name ? `\0${name}` : undefined),
  load(id) {
    if (id !== `\0${name}`) return
    const { packages } = JSON.parse(readFileSync('package-lock.json', 'utf8')) as { packages: Record<string, Locked> }
    const shipped = Object.entries(packages)
      .filter(([folder, { dev, license }]) => folder.startsWith('node_modules/') && !dev && license)
      .map(([folder, locked]) => ({
        name: `${folder.slice(folder.lastIndexOf('node_modules/') + 'node_modules/'.length)} ${locked.version}`,
        text: licenseOf(folder, locked),
      }))
    return `export const packages = ${JSON.stringify(shipped)}`
  },
})
