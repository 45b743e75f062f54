import { resolve } from 'node:path'
import { defineConfig, type Plugin } from 'vite'

const OTHER_NUMBERS = 'case "none":case "bullet":return "";default:return '

/** The editor's library would show 第一章 as 第1章. */
const chineseNumbers: Plugin = {
  name: 'chinese-numbers',
  transform: {
    filter: { code: 'case "hindiNumbers"' },
    handler(code) {
      if (!code.includes(OTHER_NUMBERS)) this.error('The editor numbers in another way now')
      return `import { chineseNumber } from ${JSON.stringify(resolve('service/documents/editor/page/chineseNumber.ts'))};`
        + code.replace(OTHER_NUMBERS, `${OTHER_NUMBERS}chineseNumber(e,t)??`)
    },
  },
}

/** The document editor: modules that the local service hands out, and a page loads with its first document. */
export default defineConfig({
  publicDir: false,
  base: './',
  define: { 'process.env.NODE_ENV': '"production"' },
  plugins: [chineseNumbers],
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
      onLog: (level, log, report) => log.code === 'MODULE_LEVEL_DIRECTIVE'
        // Left to this handler, a missing library would be a mere warning.
        || report(log.code === 'UNRESOLVED_IMPORT' ? 'error' : level, log),
      output: { entryFileNames: 'main.js', assetFileNames: '[name][extname]' },
    },
  },
})
