import { defineConfig, type BuildOptions } from 'vite'

const bridge: BuildOptions['rolldownOptions'] = {
  input: { 'host/bridge': 'host/preload/bridge.ts' },
  output: { format: 'cjs', entryFileNames: '[name].cjs' },
}

const programs: BuildOptions['rolldownOptions'] = {
  input: {
    'host/main': 'host/main.ts',
    'host/jobs': 'host/jobs/main.ts',
    'service/main': 'service/main.ts',
    'shell/electron': 'shell/electron.ts',
    'shell/register': 'shell/register.ts',
  },
  output: { entryFileNames: '[name].js', chunkFileNames: 'shared/[name]-[hash].js' },
}

/**
 * What runs in Node: the host, the shell that stands in for Electron and the local service, a folder each under dist/. `--mode preload` builds the
 * host's bridge script, which a sandboxed page can only load as one CommonJS file.
 */
export default defineConfig(({ mode }) => ({
  resolve: { alias: { '@': import.meta.dirname } },
  publicDir: false,
  // Hundreds of small files, of which a few functions are used: loading them whole takes longer than all the rest.
  ssr: { noExternal: ['lodash-es'] },
  build: {
    ssr: true,
    target: 'node20',
    outDir: 'dist',
    emptyOutDir: false,
    license: mode !== 'preload' && { fileName: 'host/licenses.md' },
    rolldownOptions: mode === 'preload' ? bridge : programs,
  },
}))
