import react from '@vitejs/plugin-react'
import { defaultClientConditions, defineConfig } from 'vite'
import { artwork } from './assets/plugin.ts'
import { sandbox } from './sandbox/plugin.ts'
import { firstScript } from './scripts/firstScript.ts'
import { licenses } from './scripts/licenses.ts'
import { contentSecurityPolicy } from './scripts/policy.ts'

export default defineConfig({
  plugins: [artwork(), licenses(), firstScript(), contentSecurityPolicy(), react(), sandbox()],
  // Packages that come as modern JavaScript too are smaller so.
  resolve: { conditions: ['es2015', ...defaultClientConditions] },
  // The last web view for Android 7, and iOS 16.4.
  build: {
    modulePreload: { polyfill: false },
    // Nearly all others import from these, and would change with them: the page says which file each name stands for.
    chunkImportMap: true,
    rolldownOptions: { experimental: { chunkImportMap: { include: ['index', 'start', 'phone', 'client', 'de'] } } },
    target: ['chrome119', 'safari16.4'],
    assetsInlineLimit: 0,
    // The map's library is one file, and loads with the map alone.
    chunkSizeWarningLimit: 1000,
  },
})
