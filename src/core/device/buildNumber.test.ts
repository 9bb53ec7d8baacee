import { expect, test } from 'vitest'
import { buildNumber } from './buildNumber'

test('each version has a higher build number than those before it', () => {
  const versions = ['1.0.0', '1.0.99', '1.1.0', '1.99.3', '2.0.0']
  const builds = versions.map(buildNumber)
  expect(builds).toEqual([...new Set(builds)].sort((a, b) => a - b))
  for (const odd of ['1.100.0', '1.0', '1.0.0-beta']) expect(() => buildNumber(odd)).toThrow()
})
