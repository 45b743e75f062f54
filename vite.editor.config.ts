import { defineConfig } from 'vite'

/** The document editor: modules that the local service hands out, and a page loads with its first document. */
export default defineConfig({
  publicDir: false,
  base: './',
  define: { 'process.env.NODE_ENV': '"production"' },
  build: {
    target: 'chrome140',
    outDir: 'dist/office',
    emptyOutDir: true,
    modulePreload: false,
    reportCompressedSize: false,
    // Whoever opens a document needs all of it.
    chunkSizeWarningLimit: 8000,
    rolldownOptions: {
      input: 'service/documents/editor/page/main.ts',
      preserveEntrySignatures: 'strict',
      // Its libraries are marked for servers, which means nothing here.
      onLog: (level, log, report) => log.code === 'MODULE_LEVEL_DIRECTIVE' || report(level, log),
      output: { entryFileNames: 'main.js', assetFileNames: '[name][extname]' },
    },
  },
})
