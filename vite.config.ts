import react from '@vitejs/plugin-react'
import { defineConfig, type Plugin } from 'vite'
import { makeArtwork } from './assets/make.ts'
import { sandbox } from './sandbox/plugin.ts'

const artwork = (): Plugin => ({ name: 'artwork', config: () => makeArtwork('assets/out') })

export default defineConfig({
  plugins: [artwork(), react(), sandbox()],
  // The last web view for Android 7, and iOS 16.4.
  build: { target: ['chrome119', 'safari16.4'], assetsInlineLimit: 0 },
})
