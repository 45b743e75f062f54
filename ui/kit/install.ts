import type { App } from 'vue'

/** Registers what screens use by name without importing it. */
export function installKit(_app: App): void {
}
