import { resolve } from 'node:path'
import { defineConfig, runnerImport, type Plugin } from 'vite'
import type { Correction } from './service/documents/editor/corrections/correction'
import type { Finding } from './service/documents/editor/corrections/matching'

type Corrections = typeof import('./service/documents/editor/corrections/all')

const corrections = resolve('service/documents/editor/corrections/all.ts')

/** The faults of the editor's library that stay uncorrected, since their corrections don't fit it any more (scripts/build.js). */
const leftOut = process.env.LEFT_OUT?.split('\n') ?? []

/** Corrects the faults of the editor's library. Where the library has changed, the build fails and names the corrections that don't fit any more. */
function correctLibrary(): Plugin {
  let chosen: [fault: string, entries: Correction[]][] = []
  let correctFile: (code: string) => ReturnType<Corrections['correct']>
  /** The places to correct that were found, by the library's files: a watching build may read a file again. */
  const found = new Map<string, Finding[]>()
  function misfitOf(correction: Correction) {
    const findings = [...found.values()].flat().filter(each => each.correction === correction)
    return findings.length === 1 ? findings[0].misfit : findings.length ? `found ${findings.length} times, and needs a longer piece` : 'not found'
  }
  return {
    name: 'correct-library',
    // Loads the corrections anew for each build, so that a watching one has their changes at once.
    async buildStart() {
      const { module: { correct, library, ...others } } = await runnerImport<Corrections>(corrections)
      chosen = Object.values(others).flatMap(each => typeof each === 'function' ? [] : Object.entries(each)).filter(([fault]) => !leftOut.includes(fault))
      correctFile = code => correct(code, chosen.flatMap(([, entries]) => entries), library)
    },
    transform: {
      filter: { id: /@docx-editor\.dev/ },
      handler(code, id) {
        const { corrected, findings } = correctFile(code)
        found.set(id, findings)
        if (corrected === code) return
        return `import * as corrected from ${JSON.stringify(corrections)};${corrected}`
      },
    },
    buildEnd(error) {
      const misfits = chosen.filter(([, entries]) => entries.some(misfitOf))
      if (error || !misfits.length) return
      const list = misfits.map(([fault, entries]) => [fault, ...entries.map(each => `  ${misfitOf(each) ?? 'fits'}: ${each.place}`)].join('\n'))
      throw Object.assign(new Error(`The editor's library has changed, and can't be corrected any more:\n${list.join('\n')}`), { misfits: misfits.map(([fault]) => fault) })
    },
  }
}

/** The document editor: modules that the local service hands out, and a page loads with its first document. */
export default defineConfig({
  publicDir: false,
  base: './',
  define: { 'process.env.NODE_ENV': '"production"' },
  plugins: [correctLibrary()],
  build: {
    target: 'chrome140',
    outDir: 'dist/office',
    emptyOutDir: true,
    modulePreload: false,
    reportCompressedSize: false,
    // The editor is one large file, since every document needs all of it.
    chunkSizeWarningLimit: 8000,
    rolldownOptions: {
      input: 'service/documents/editor/page/main.ts',
      preserveEntrySignatures: 'strict',
      // Some libraries hold marks such as "use client", which mean nothing here: no warning about them.
      onLog: (level, log, report) => log.code === 'MODULE_LEVEL_DIRECTIVE'
        // Left to this handler, a missing library would be a mere warning.
        || report(log.code === 'UNRESOLVED_IMPORT' ? 'error' : level, log),
      output: { entryFileNames: 'main.js', assetFileNames: '[name][extname]' },
    },
  },
})
