import { existsSync, readFileSync } from 'node:fs'
import { type App, json } from './app.ts'
import { readPlist } from './ios.ts'

const android = 'android/app/src/main'
const ios = 'ios/App/App'
/** The plugins that we wrote ourselves. */
const own = 'ruvo-plugins'
const read = (file: string) => readFileSync(file, 'utf8')

/** Reads in the finished projects whether they hold all that the app needs, and no permission that it doesn't use. */
export function findFaults(app: App) {
  const faults: string[] = []
  const compare = (what: string, found: readonly string[], wanted: readonly string[]) => {
    for (const name of wanted) if (!found.includes(name)) faults.push(`${what}: ${name} is missing`)
    for (const name of found) if (!wanted.includes(name)) faults.push(`${what}: the app doesn't use ${name}`)
  }
  const names = [own, ...Object.keys(app.plugins)]
  const plugins = Object.values(app.plugins)

  const inAndroid: { pkg: string }[] = json(`${android}/assets/capacitor.plugins.json`)
  compare('Plugins for Android', [...new Set(inAndroid.map(({ pkg }) => pkg))], names)
  const inIos = [...read('ios/App/CapApp-SPM/Package.swift').matchAll(/\.package\(name: "([^"]+)"/g)]
  compare(
    'Plugins for iOS',
    inIos.map(([, name]) => name!.toLowerCase()),
    names.map((name) => name.replace(/\W/g, '')),
  )

  compare('Permissions on Android', permissions(names), [
    'android.permission.INTERNET',
    ...Object.keys(app.ownPermissions),
    ...plugins.flatMap((plugin) => Object.keys(plugin.android ?? {})),
  ])
  const info = readPlist(`${ios}/Info.plist`)
  compare(
    'Permissions on iOS',
    Object.keys(info).filter((key) => key.endsWith('UsageDescription')),
    plugins.flatMap((plugin) => Object.keys(plugin.ios ?? {})),
  )
  return faults
}

/** As Android merges them: the app's own and those of its plugins, less what the app takes out. */
function permissions(plugins: readonly string[]) {
  const asked = new Set<string>()
  const removed = new Set<string>()
  for (const folder of [android, ...plugins.map((name) => `node_modules/${name}/android/src/main`)]) {
    const manifest = `${folder}/AndroidManifest.xml`
    if (!existsSync(manifest)) continue
    for (const [tag, name] of read(manifest).matchAll(/<uses-permission[^>]*android:name="([^"]+)"[^>]*>/g))
      (tag.includes('tools:node="remove"') ? removed : asked).add(name!)
  }
  return [...asked].filter((name) => !removed.has(name))
}
