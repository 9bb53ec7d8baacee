import { expect, test } from 'vitest'
import { drawFiles } from './files.ts'

const files = drawFiles()

test('every file is drawn whole', () => {
  for (const [name, content] of files) expect(content, name).not.toMatch(/NaN|undefined|Infinity/)
})
