import { spawnSync } from 'node:child_process'
import { findTestBrowser } from './chromium.mjs'
import { installPackages } from './install.mjs'
import { findWebKit } from './webkit.mjs'

installPackages()
process.env.CHROME = findTestBrowser()

const run = (/** @type {string[]} */ ...command) =>
  spawnSync(process.execPath, command, { stdio: 'inherit' }).status === 0

const wanted = process.argv.slice(2)
const wantsWebKit = !wanted.length || wanted.some((name) => 'e2e/webkit.test.ts'.includes(name))
process.env.WEBKIT = wantsWebKit && findWebKit() ? 'true' : ''
const checks = wanted.length
  ? []
  : [
      run('node_modules/typescript/bin/tsc', '-p', 'tsconfig.json'),
      run('node_modules/typescript/bin/tsc', '-p', 'tsconfig.node.json'),
      run('node_modules/@biomejs/biome/bin/biome', 'check', '--error-on-warnings'),
    ]

const { startVitest } = await import('vitest/node')
const vitest = await startVitest('test', wanted, { watch: false })
const modules = vitest.state.getTestModules()
const count = (/** @type {'passed' | 'failed' | 'skipped'} */ state) =>
  modules.reduce((sum, module) => sum + [...module.children.allTests(state)].length, 0)
// What fails outside of a test counts as well: a check, a file that can't be loaded, an error nobody caught.
const others =
  checks.filter((passed) => !passed).length +
  modules.filter((module) => module.errors().length > 0).length +
  vitest.state.getUnhandledErrors().length
await vitest.close()

const passed = count('passed')
const failed = count('failed') + others
console.log(`${passed} passed, ${failed} failed`)
process.exit(failed || !passed ? 1 : 0)
