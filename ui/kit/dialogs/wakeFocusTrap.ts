import { focusableStack } from 'element-plus/es/components/focus-trap/index.mjs'

/** A standard dialog that was closed beneath a question doesn't hear Escape when it opens again. It does once something above it has come and gone, as is pretended here. */
export function wakeFocusTrap(): void {
  const passing = { paused: false, pause() {}, resume() {} }
  focusableStack.push(passing)
  focusableStack.remove(passing)
}
