import { createHash } from 'node:crypto'
import { mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'

interface Made {
  /** What the files were made from. */
  sources: string
  /** Changes with the files, so that nobody fetches again what stayed the same. */
  version: string
  files: string[]
}

/** Writes the catalogue's files into `folder`, if what they are made from has changed. Answers their version. */
export async function makeArtwork(folder: string) {
  const sources = fingerprint()
  const list = join(folder, 'made.json')
  const before: Partial<Made> = JSON.parse(read(list) ?? '{}')
  if (before.sources === sources && before.version) return before.version
  const { drawFiles } = await import('./files.ts')
  const files = drawFiles()
  // Only what differs: a running page reloads for each file written.
  for (const [name, content] of files) {
    const path = join(folder, name)
    if (read(path) === content) continue
    mkdirSync(dirname(path), { recursive: true })
    writeFileSync(path, content)
  }
  for (const name of before.files ?? []) if (!files.has(name)) rmSync(join(folder, name), { force: true })
  const version = digest(files.values())
  writeFileSync(list, JSON.stringify({ sources, version, files: [...files.keys()] } satisfies Made))
  return version
}

function digest(contents: Iterable<string | Buffer>) {
  const hash = createHash('sha256')
  for (const content of contents) hash.update(content)
  return hash.digest('hex').slice(0, 8)
}

/** Of everything that the files are made from. */
function fingerprint() {
  const drawings = readdirSync('assets', { recursive: true, encoding: 'utf8' }).filter((name) =>
    /(?<!\.test)\.ts$/.test(name),
  )
  const sources = [
    ...drawings.sort().map((name) => join('assets', name)),
    'src/core/ui/theme/theme.json',
    'src/core/ui/theme/themeCss.ts',
    'package-lock.json',
  ]
  return digest(sources.map((name) => readFileSync(name)))
}

function read(path: string) {
  try {
    return readFileSync(path, 'utf8')
  } catch {
    return undefined
  }
}
