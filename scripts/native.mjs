import { spawnSync } from 'node:child_process'
import { copyFileSync, existsSync, rmSync } from 'node:fs'
import { dirname, resolve } from 'node:path'
import { pathToFileURL } from 'node:url'
import { installPackages } from './install.mjs'

if (process.env.SETTINGS && !existsSync(process.env.SETTINGS)) {
  console.error(`SETTINGS names no file: ${process.env.SETTINGS}`)
  process.exit(1)
}
installPackages()
const { build, runnerImport } = await import('vite')
await build({ logLevel: 'warn' })
const settings = resolve('dist/settings.js')
if (process.env.SETTINGS) copyFileSync(process.env.SETTINGS, settings)
await import(pathToFileURL(settings).href)
if (!globalThis.settings) throw new Error(`${process.env.SETTINGS ?? settings} sets no settings`)
/** @type {{ module: typeof import('../shells/make.ts') }} */
const { module } = await runnerImport('./shells/make.ts')
const refused = module.settingFaults(globalThis.settings)
if (refused.length) {
  console.error(`\n  These settings are not for phones:\n\n    ${refused.join('\n    ')}\n`)
  process.exit(1)
}

// Capacitor's command wants a newer Node than the app.
const newNode = ['exec', '--yes', '--package=node@24.24.0', '--', 'node']
const [node, before] = Number(process.versions.node.split('.')[0]) < 22 ? ['npm', newNode] : [process.execPath, []]
for (const platform of ['android', 'ios']) {
  rmSync(platform, { recursive: true, force: true })
  const command = [...before, 'node_modules/@capacitor/cli/bin/capacitor', 'add', platform]
  const { status } = spawnSync(node, command, {
    stdio: ['ignore', 'ignore', 'inherit'],
    shell: process.platform === 'win32' && before.length > 0,
  })
  if (status !== 0) process.exit(1)
}

const faults = module.complete(globalThis.settings, dirname(process.env.SETTINGS ?? settings))
if (faults.length) {
  console.error(`\n  The projects are not as the app needs them:\n\n    ${faults.join('\n    ')}\n`)
  process.exit(1)
}

console.log(`
  Both projects are made. Next, with the makers' tools:

    android/                 open the folder in Android Studio, or there: ./gradlew assembleDebug
    ios/App/App.xcodeproj    open it in Xcode, on a Mac

  They are made anew each time: what shall stay belongs in shells/. README.md tells how to release them.
`)
const { platform, cms, gateway } = globalThis.settings
if (!platform.baseUrl)
  console.log(`  Their settings are the sandbox's, which a phone can't reach. For others: SETTINGS=file npm run native
`)
else if (![platform, cms, gateway].some(({ pins }) => pins.length))
  console.log(`  No server is pinned: the phones trust every valid certificate. "pins" in the settings changes that.
`)
