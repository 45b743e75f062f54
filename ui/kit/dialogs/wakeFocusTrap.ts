import { focusableStack } from 'element-plus/es/components/focus-trap/index.mjs'

/** The standard dialog that was closed under a question stays asleep when it opens again, deaf to Escape. What comes and goes over it wakes it. */
export function wakeFocusTrap(): void {
  const passing = { paused: false, pause() {}, resume() {} }
  focusableStack.push(passing)
  focusableStack.remove(passing)
}
