/*
 * Measures the app-store page, including typing into its input.
 */
import type { Screen } from '../screens'

export const screens: Screen[] = [
  { address: '/app-store', ready: '.app-centre', field: '.app-centre input' },
]
