import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { installFromDebian } from './debian.mjs'

const names = ['chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome', 'chrome.exe']
const elsewhere = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
]

function look(/** @type {string[]} */ names) {
  const folders = (process.env.PATH ?? '').split(delimiter)
  return [...names.flatMap((name) => folders.map((folder) => join(folder, name))), ...elsewhere].find(existsSync)
}

/** The setting CHROME, else the first of these on this machine, else Debian's package of the first one. */
function find(/** @type {string[]} */ names) {
  const set = process.env.CHROME
  if (set && existsSync(set)) return set
  if (set) {
    console.error(`CHROME names no file: ${set}`)
    process.exit(1)
  }
  const found = look(names)
  if (found) return found
  installFromDebian(/** @type {string} */ (names[0]))
  const installed = look(names)
  if (installed) return installed
  console.error('Install Chromium or Chrome, or set CHROME to the path of one.')
  process.exit(1)
}

/** The browser that members have: what the benches measure. */
export const findChromium = () => find(names)

/** The browser for the tests: rather the one without windows, which does the same with half the work. */
export const findTestBrowser = () => find(['chromium-headless-shell', ...names])
