import { rmSync } from 'node:fs'
import { build } from 'vite'

/** Builds the app as it ships, once for all tests. */
export default async function buildApp() {
  // The test runner says "test", which would build the slower development form.
  process.env.NODE_ENV = 'production'
  rmSync('out/phones', { recursive: true, force: true })
  const input = ['index.html', 'e2e/database.html', 'src/gallery/everyScreen.ts']
  await build({ build: { outDir: 'out/e2e', emptyOutDir: true, rolldownOptions: { input } }, logLevel: 'warn' })
}
