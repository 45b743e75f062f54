import { createPinia } from 'pinia'
import { createApp, h, ref, type Component } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import { handOver } from '@/ui/core/above'
import { insertIconSprite } from '@/ui/core/icons/sprite'
import { providePage } from '@/ui/core/page'
import { standardControls } from '@/ui/core/standard-controls'
import { useGraphicalStore } from '@/ui/core/stores/graphical'
import { useUserStore } from '@/ui/core/stores/user'
import { WorkConfirm } from '../dialogs/WorkConfirm'
import { installKit } from '../install'

/** The address names a case after "#"; each stands in ./cases as a component of its own. */
const cases = import.meta.glob<{ default: Component }>('./cases/*.vue')

const load = cases[`./cases/${location.hash.replace(/^#\/?/, '')}.vue`]
if (!load) {
  const names = Object.keys(cases).map(path => path.slice('./cases/'.length, -'.vue'.length))
  document.body.innerHTML = `<ul>${names.map(name => `<li><a href="?#${name}">${name}</a></li>`).join('')}</ul>`
} else {
  const { default: Case } = await load()
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:path(.*)*', name: 'gallery', component: Case }] })
  await router.push('/')
  const app = createApp({
    setup() {
      providePage({ path: '/', name: 'gallery', shown: ref(true) })
      return () => h(Case)
    },
  }).use(createPinia()).use(router)
  standardControls(app)
  installKit(app)
  handOver({ confirm: WorkConfirm, leaveCompany: () => {}, user: useUserStore, graphical: useGraphicalStore })
  void insertIconSprite()
  app.mount('#app')
}
