import { readFileSync } from 'node:fs'
import type { Plugin } from 'vite'

/** What Vite's list of licenses lacks: the drawings, which come into the interface as text, and a library's notice. */
const texts = ['remixicon/License', 'echarts/NOTICE']

export function notices(): Plugin {
  return {
    name: 'notices',
    generateBundle() {
      const source = texts.map(path => `## ${path.split('/')[0]}\n\n${readFileSync(`node_modules/${path}`, 'utf8')}`).join('\n')
      this.emitFile({ type: 'asset', fileName: 'notices.md', source })
    },
  }
}
