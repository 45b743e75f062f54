import NProgress from 'nprogress'
import { createPinia } from 'pinia'
import persistedState from 'pinia-plugin-persistedstate'
import { watch } from 'vue'
import { handOver } from '@/ui/core/above'
import { enforceContentPolicy } from '@/ui/core/content-policy'
import { bidRole } from '@/ui/core/directives/bid-role'
import { copy } from '@/ui/core/directives/copy'
import { insertFirstIcons } from '@/ui/core/icons/sprite'
import { dropPastedBlanks } from '@/ui/core/input/pasted-blanks'
import { spareSecondClicks } from '@/ui/core/input/second-clicks'
import { refuseStrayDrops } from '@/ui/core/input/stray-drops'
import { assignKeys } from '@/ui/core/input/typing-keys'
import { endWordFirst, stayInField } from '@/ui/core/input/window-leaving'
import { loadOutsideScripts } from '@/ui/core/outside-scripts'
import { claimEntry, takeEntryAlong } from '@/ui/core/router/entry-owner'
import { getPageTitle, guard } from '@/ui/core/router/guard'
import { setRouteTables, useRouter } from '@/ui/core/router/router'
import { standardControls } from '@/ui/core/standard-controls'
import { writeLocal } from '@/ui/core/storage/local'
import { getToken, setToken } from '@/ui/core/storage/sign-in-keys'
import { useGraphicalStore } from '@/ui/core/stores/graphical'
import { useUserStore } from '@/ui/core/stores/user'
import { app } from './app'
import { asyncRoutes } from './async-routes'
import { constantRoutes } from './constant-routes'

declare module 'vue' {
  interface ComponentCustomProperties {
    $getToken: typeof getToken
  }
  interface GlobalDirectives {
    vCopy: typeof copy
    vBidRole: typeof bidRole
  }
}

enforceContentPolicy()
spareSecondClicks()
stayInField()
endWordFirst()

setRouteTables({ constant: constantRoutes, framed: asyncRoutes })
const router = useRouter()
NProgress.configure({ showSpinner: false })
router.beforeEach(guard)
router.afterEach(() => {
  NProgress.done()
  // Named after the current page, not the requested one: after a refused navigation the user is where they were.
  document.title = getPageTitle(router.currentRoute.value)
})
router.afterEach(claimEntry)
router.onError(() => void NProgress.done())

handOver({
  confirm: async question => (await import('@/ui/kit/dialogs/WorkConfirm')).WorkConfirm(question),
  leaveCompany: async () => (await import('@/ui/frame/leaveCompany')).leaveCompany(),
  user: useUserStore,
  graphical: useGraphicalStore,
})

void insertFirstIcons()
standardControls(app)
app.config.globalProperties.$getToken = getToken
app.directive('copy', copy)
app.directive('bid-role', bidRole)

// Passes the token to the desktop process again, which has forgotten it on a system without a key store.
const token = getToken()
if (token) setToken(token)

app.use(createPinia().use(persistedState))
// Creates the store of the screen lock before the first request: if that finds the sign-in expired, the lock has to end, too.
useGraphicalStore()
app.use(router).mount('#app')

// The next start begins with the edition that was used last.
watch(() => useUserStore().belongVersion, edition => writeLocal('CUR_VERSIONS', edition))

// What comes after signing in loads while the user types, or while the service is asked who is signed in.
function loadDesktop() {
  void import('./framed')
  void import('@/ui/frame/desktop/Desktop.vue')
}
if (token) loadDesktop()
else addEventListener('input', loadDesktop, { once: true })

takeEntryAlong()
refuseStrayDrops()
assignKeys()
dropPastedBlanks()
loadOutsideScripts()
