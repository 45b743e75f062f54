import vue from '@vitejs/plugin-vue'
import { join } from 'node:path'
import { ElementPlusResolver } from 'unplugin-vue-components/resolvers'
import Components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vite'
import { iconMasks } from './scripts/icon-masks.ts'
import { iconSprite } from './scripts/icon-sprite.ts'
import { notices } from './scripts/notices.ts'

/** The interface: one page, loaded by the host from its own files, hence the relative base. */
export default defineConfig(({ mode }) => ({
  root: 'ui',
  base: './',
  resolve: { alias: { '@': import.meta.dirname } },
  plugins: [
    vue(),
    iconMasks(),
    iconSprite(),
    notices(),
    // Templates use the standard controls and the kit's components by name; each lands in the chunks that show it.
    Components({ globs: ['kit/**/*.vue', '!kit/gallery/**'], dts: false, resolvers: [ElementPlusResolver({ importStyle: 'css', directives: true })] }),
  ],
  build: {
    // `--mode gallery` builds the page that shows the kit's components one by one, for tests and for the eye.
    outDir: mode === 'gallery' ? '../dist/gallery' : '../public/dist',
    rolldownOptions: { input: join(import.meta.dirname, mode === 'gallery' ? 'ui/kit/gallery/index.html' : 'ui/index.html') },
    emptyOutDir: true,
    license: { fileName: 'licenses.md' },
    target: 'chrome140',
    // From disk, scripts needn't be announced ahead. The list of all of them would weigh on the first page.
    modulePreload: { polyfill: false, resolveDependencies: (_, files) => files.filter(file => file.endsWith('.css')) },
    reportCompressedSize: false,
    // The largest chunks are the text editor and the charts, which load on first use.
    chunkSizeWarningLimit: 800,
  },
  server: { host: '127.0.0.1', port: 5180 },
}))
