import { existsSync, readdirSync, readFileSync } from 'node:fs'
import app from '../package.json' with { type: 'json' }
import { nativePlugin } from './nativePlugin.ts'

/** All plugins that the app has on a platform, our own too. */
export function nativePlugins(platform: 'android' | 'ios') {
  const folders = Object.keys({ ...app.dependencies, ...app.devDependencies })
    .map((name) => `node_modules/${name}/${platform}`)
    .filter(existsSync)
  const files = folders.flatMap((folder) =>
    readdirSync(folder, { recursive: true, encoding: 'utf8' })
      .filter((file) => /\.(java|kt|swift)$/.test(file) && !/test/i.test(file))
      .map((file) => `${folder}/${file}`),
  )
  return files.flatMap((file) => nativePlugin(readFileSync(file, 'utf8')) ?? [])
}
