import { existsSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { dependencies } from '../../../../package.json'
import shell from './shell.json'

const plugins: Record<string, { for: string; android?: Record<string, string> }> = shell.plugins

/** What a plugin's own Android manifest asks for. */
function permissions(name: string) {
  const manifest = `node_modules/${name}/android/src/main/AndroidManifest.xml`
  const text = existsSync(manifest) ? readFileSync(manifest, 'utf8') : ''
  const asked = [...text.matchAll(/uses-permission[^>]*android:name="([^"]+)"/g)].map(([, permission]) => permission!)
  return asked.filter((permission) => !shell.unusedPermissions.includes(permission))
}

test('each native plugin of the app is listed, with a reason for each permission that it brings and the app uses', () => {
  const native = Object.keys(dependencies).filter((name) => existsSync(`node_modules/${name}/android`))
  expect(Object.keys(plugins).sort()).toEqual(native.sort())
  for (const name of native) expect(Object.keys(plugins[name]?.android ?? {})).toEqual(permissions(name))
})
