import { spawnSync } from 'node:child_process'
import { join } from 'node:path'
import { installFromDebian } from './debian.mjs'

const oldest = 17

/** "java" of a development kit: one without the compiler doesn't count. */
function look() {
  const folders = process.env.JAVA_HOME ? [join(process.env.JAVA_HOME, 'bin'), ''] : ['']
  return folders
    .map((folder) => join(folder, 'java'))
    .find((java) => {
      const { stdout } = spawnSync(`${java}c`, ['-version'], { encoding: 'utf8' })
      return Number(/^javac (\d+)/.exec(stdout ?? '')?.[1]) >= oldest
    })
}

/** The Java of the setting JAVA_HOME, else one on this machine, else Debian's package. */
export function findJava() {
  const found = look()
  if (found) return found
  installFromDebian('default-jdk-headless')
  const installed = look()
  if (installed) return installed
  console.error(`Install a Java development kit, version ${oldest} or later, or set JAVA_HOME to the folder of one.`)
  process.exit(1)
}
