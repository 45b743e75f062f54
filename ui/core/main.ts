import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { createRouter, createWebHashHistory } from 'vue-router'
import App from './App.vue'
import './styles/tokens.css'

createApp(App)
  .use(createPinia())
  .use(createRouter({ history: createWebHashHistory(), routes: [] }))
  .mount('#app')
