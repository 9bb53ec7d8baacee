import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync, renameSync, rmSync } from 'node:fs'
import { delimiter } from 'node:path'
import { installPackages } from './install.mjs'
import { findJava } from './java.mjs'

const home = 'shells/compiler'
installPackages()
installPackages(home)
const java = findJava()
const run = (/** @type {string[]} */ ...command) => {
  const { status } = spawnSync(java, command, { stdio: 'inherit' })
  if (status !== 0) {
    console.error('\n  The plugins for Android do not compile.\n')
    process.exit(1)
  }
}

const own = `${home}/node_modules`
const packages = [
  `${own}/@nativescript/types-android`,
  `${own}/kotlin-compiler`,
  'node_modules/@capacitor/android',
  'node_modules/@capacitor/local-notifications',
]
const versions = packages.map((folder) => JSON.parse(readFileSync(`${folder}/package.json`, 'utf8')).version)
const out = `${home}/out/${versions.join('_')}`
if (!existsSync(out)) rmSync(`${home}/out`, { recursive: true, force: true })
const [declarations, kotlin, capacitor, notifications] = packages
const sources = [`${home}/libraries`, `${out}/framework`, `${capacitor}/capacitor/src/main/java`]

const { runnerImport } = await import('vite')
/** @type {{ module: typeof import('../shells/compiler/framework.ts') }} */
const { module } = await runnerImport(`./${home}/framework.ts`)
module.writeFramework(`${declarations}/lib/android/android-platform-37.d.ts`, `${out}/framework`)

// Our plugins call the one for notifications, which is written in Kotlin. It takes longest, and changes only with a version.
const classes = `${out}/notifications`
if (!existsSync(classes)) {
  const libraries = [
    'kotlin-compiler',
    'kotlin-stdlib',
    'kotlin-reflect',
    'kotlinx-coroutines-core-jvm',
    'annotations-13.0',
  ]
  const path = libraries.map((name) => `${kotlin}/lib/${name}.jar`).join(delimiter)
  const compiler = ['-cp', path, 'org.jetbrains.kotlin.cli.jvm.K2JVMCompiler', '-kotlin-home', `${kotlin}`]
  const unfinished = `${classes}-unfinished`
  rmSync(unfinished, { recursive: true, force: true })
  run(...compiler, '-no-reflect', '-nowarn', '-d', unfinished, `${notifications}/android/src/main/kotlin`, ...sources)
  renameSync(unfinished, classes)
}

const messaging = 'node_modules/@capacitor-firebase/messaging/android/src/main/java'
run('-cp', classes, `${home}/Compile.java`, 'shells/plugins/android', [...sources, messaging].join(delimiter))
