import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { createRouter, createWebHashHistory } from 'vue-router'
import App from './App.vue'
import { standardControls } from './standard-controls'
import './styles/tokens.css'

const app = createApp(App)
  .use(createPinia())
  .use(createRouter({ history: createWebHashHistory(), routes: [] }))
standardControls(app)
app.mount('#app')
