import { playwright } from '@vitest/browser-playwright'
import { defineConfig } from 'vitest/config'
import app from './package.json' with { type: 'json' }

const launchOptions = { executablePath: process.env.CHROME }

export default defineConfig({
  test: {
    // The browsers beside them need the rest.
    maxWorkers: '50%',
    projects: [
      {
        extends: './vite.config.ts',
        test: {
          name: 'unit',
          include: ['{src,sandbox,assets,shells}/**/*.test.ts'],
          exclude: ['**/*.browser.test.*'],
          // The first to ask the sandbox for its stations waits two seconds for them, on a busy machine many times that.
          testTimeout: 60_000,
          expect: { poll: { timeout: 30_000 } },
        },
      },
      {
        extends: './vite.config.ts',
        // Found only while a test runs, a package would load the page anew under it.
        optimizeDeps: {
          include: [
            'react-dom/client',
            'react/jsx-dev-runtime',
            ...Object.keys(app.dependencies).filter((name) => !name.startsWith('@fontsource')),
          ],
        },
        test: {
          name: 'browser',
          include: ['src/**/*.browser.test.{ts,tsx}'],
          testTimeout: 120_000,
          expect: { poll: { timeout: 30_000 } },
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            provider: playwright({ launchOptions }),
            instances: [{ browser: 'chromium', viewport: { width: 390, height: 844 } }],
          },
        },
      },
      {
        test: {
          name: 'app',
          include: ['e2e/**/*.test.ts'],
          globalSetup: 'e2e/buildApp.ts',
          testTimeout: 300_000,
          hookTimeout: 300_000,
          expect: { poll: { timeout: 30_000 } },
        },
      },
    ],
  },
})
