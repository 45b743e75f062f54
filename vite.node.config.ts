import { defineConfig } from 'vite'

/** What runs in Node: the host, its stand-in shell and the local service, a folder each under dist/. */
export default defineConfig({
  resolve: { alias: { '@': import.meta.dirname } },
  publicDir: false,
  build: {
    ssr: true,
    target: 'node20',
    outDir: 'dist',
    emptyOutDir: false,
    rolldownOptions: {
      input: { 'service/main': 'service/main.ts' },
      output: { entryFileNames: '[name].js', chunkFileNames: 'shared/[name]-[hash].js' },
    },
  },
})
