import { ElLoading } from 'element-plus/es/components/loading/index.mjs'

const swallow = (event: KeyboardEvent) => {
  event.preventDefault()
  event.stopImmediatePropagation()
}

/**
 * Covers the whole window while user or edition change: what lies under it hears neither pointer nor keyboard. To be
 * seen it has to last a moment (ground.css). Returns what lifts it.
 */
export function veil(text?: string): () => void {
  const mask = ElLoading.service({ text, customClass: 'patient-veil' })
  window.addEventListener('keydown', swallow, true)
  return () => {
    window.removeEventListener('keydown', swallow, true)
    mask.close()
  }
}
