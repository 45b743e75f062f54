import { ElLoading } from 'element-plus/es/components/loading/index.mjs'

/** Milliseconds before the cover can be seen: most waits are over before anybody would miss an explanation, and drawing one would only make them longer. */
const PATIENCE = 250

const swallow = (event: KeyboardEvent) => {
  event.preventDefault()
  event.stopImmediatePropagation()
}

/**
 * Covers the whole window, as while user or edition change: what lies under it hears neither pointer nor keyboard. It
 * shows only when the wait is long. Returns what lifts it.
 */
export function veil(text?: string): () => void {
  const cover = document.createElement('div')
  cover.className = 'window-cover'
  document.body.append(cover)
  let mask: ReturnType<typeof ElLoading.service> | undefined
  const timer = setTimeout(() => { mask = ElLoading.service({ text }) }, PATIENCE)
  window.addEventListener('keydown', swallow, true)
  return () => {
    clearTimeout(timer)
    window.removeEventListener('keydown', swallow, true)
    cover.remove()
    mask?.close()
  }
}
