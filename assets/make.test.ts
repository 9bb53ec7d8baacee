import { mkdtempSync, rmSync, statSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, expect, test } from 'vitest'
import { makeArtwork } from './make.ts'

const folder = mkdtempSync(join(tmpdir(), 'artwork-'))
afterEach(() => rmSync(folder, { recursive: true }))

test('what is drawn already is left alone, and a release without new pictures keeps their address', async () => {
  const picture = join(folder, 'pictures/core/empty_large.svg')
  const version = await makeArtwork(folder)
  const drawn = statSync(picture).mtimeMs
  expect(await makeArtwork(folder)).toBe(version)

  writeFileSync(join(folder, 'made.json'), '{"sources":"older"}')
  expect(await makeArtwork(folder)).toBe(version)
  expect(statSync(picture).mtimeMs).toBe(drawn)
}, 30_000)
