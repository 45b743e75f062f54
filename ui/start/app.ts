/*
 * Creates the app apart from mounting it, so that `framed` installs the kit on the same instance
 * that `main` mounts.
 */
import { createApp } from 'vue'
import App from './App.vue'

export const app = createApp(App)
