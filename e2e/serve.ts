import { build, preview } from 'vite'
import type { TestProject } from 'vitest/node'

declare module 'vitest' {
  interface ProvidedContext {
    address: string
  }
}

/** Builds the app as it ships, and serves it with its back ends for the tests. */
export default async function serve(project: TestProject) {
  const outDir = 'out/e2e'
  // The test runner says "test", which would build the slower development form.
  process.env.NODE_ENV = 'production'
  const input = ['index.html', 'e2e/database.html']
  await build({ build: { outDir, emptyOutDir: true, rolldownOptions: { input } }, logLevel: 'warn' })
  const server = await preview({ build: { outDir }, preview: { port: 4300 }, logLevel: 'warn' })
  project.provide('address', server.resolvedUrls!.local[0]!)
  return () => server.close()
}
