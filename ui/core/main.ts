/*
 * Starts the client: it prepares the router and the app, mounts the app, and then adds the
 * listeners and scripts that work on the whole window. The order matters. Installing the router
 * begins the first navigation, so its hooks are registered before, and Pinia is installed ahead of
 * it so that stores can be used by then. What templates look up by name is registered before the
 * mount.
 */
import NProgress from 'nprogress'
import { createPinia } from 'pinia'
import persistedState from 'pinia-plugin-persistedstate'
import { watch } from 'vue'
import { handOver } from './above'
import { app } from './app'
import { enforceContentPolicy } from './content-policy'
import { bidRole } from './directives/bid-role'
import { copy } from './directives/copy'
import { insertFirstIcons } from './icons/sprite'
import { loadOutsideScripts } from './outside-scripts'
import { dropPastedBlanks } from './pasted-blanks'
import { claimEntry, takeEntryAlong } from './router/entry-owner'
import { getPageTitle, guard } from './router/guard'
import { useRouter } from './router/router'
import { standardControls } from './standard-controls'
import { writeLocal } from './storage/local'
import { getToken, setToken } from './storage/sign-in-keys'
import { useGraphicalStore } from './stores/graphical'
import { useUserStore } from './stores/user'
import { refuseStrayDrops } from './stray-drops'
import { keepTypingKeys } from './typing-keys'

/**
 * For the type checker only. These names have to be kept in step by hand with what is registered
 * on `app` below: `vCopy` stands for the directive "copy".
 */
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

const router = useRouter()
NProgress.configure({ showSpinner: false })
router.beforeEach(guard)
router.afterEach(() => {
  NProgress.done()
  // A refused navigation ends where it began.
  document.title = getPageTitle(router.currentRoute.value)
})
router.afterEach(claimEntry)
// A navigation that ends in an unexpected error never reaches the `afterEach` hooks, so the
// progress bar has to be ended here as well.
router.onError(() => void NProgress.done())

// The stores are handed over as functions and not called yet, since no Pinia is installed at this
// point. The two dialogs are imported when they are first asked for, so the start doesn't wait for
// them.
handOver({
  confirm: async question => (await import('@/ui/kit/dialogs/WorkConfirm')).WorkConfirm(question),
  leaveCompany: async () => (await import('@/ui/frame/leaveCompany')).leaveCompany(),
  user: useUserStore,
  graphical: useGraphicalStore,
})

// Not awaited: the app is mounted even if the icons are late or fail to load.
void insertFirstIcons()
standardControls(app)
app.config.globalProperties.$getToken = getToken
app.directive('copy', copy)
app.directive('bid-role', bidRole)

// Where the system has no key store, the host has forgotten it.
const token = getToken()
if (token) setToken(token)

app.use(createPinia().use(persistedState)).use(router).mount('#app')

// The next start begins with the edition that was used last.
watch(() => useUserStore().belongVersion, edition => writeLocal('CUR_VERSIONS', edition))
takeEntryAlong()
refuseStrayDrops()
keepTypingKeys()
dropPastedBlanks()
loadOutsideScripts()
