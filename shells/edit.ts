import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'

export function write(file: string, content: string | Uint8Array) {
  mkdirSync(dirname(file), { recursive: true })
  writeFileSync(file, content)
}

/** Replaces each text wherever it stands. One that stands nowhere means that Capacitor makes other projects now. */
export function edit(file: string, changes: Record<string, string>) {
  let text = readFileSync(file, 'utf8')
  for (const [from, to] of Object.entries(changes)) {
    if (!text.includes(from)) throw new Error(`${file} holds no "${from}"`)
    text = text.replaceAll(from, () => to)
  }
  writeFileSync(file, text)
}
