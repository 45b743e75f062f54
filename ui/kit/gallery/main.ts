/*
 * Draws one component alone in a browser page, picked by the address, with enough of the program
 * set up around it for it to work. An address that fits no case gives a list of links instead.
 * Otherwise the app gets its store, controls, directives and dialogs first, then the account is
 * signed in, and only then is the case's module fetched and mounted.
 */
import { createPinia } from 'pinia'
import 'virtual:icon-masks.css'
import { createApp, h, ref, type Component } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import { handOver } from '@/ui/core/above'
import { loginByPwd } from '@/ui/core/api/account'
import { bidRole } from '@/ui/core/directives/bid-role'
import { copy } from '@/ui/core/directives/copy'
import { insertIconSprite } from '@/ui/core/icons/sprite'
import { spareSecondClicks } from '@/ui/core/input/second-clicks'
import { endWordFirst, stayInField } from '@/ui/core/input/window-leaving'
import { providePage } from '@/ui/core/page'
import { dataOf } from '@/ui/core/request/request'
import { standardControls } from '@/ui/core/standard-controls'
import { startSignIn } from '@/ui/core/storage/sign-in-keys'
import { useGraphicalStore } from '@/ui/core/stores/graphical'
import { useUserStore } from '@/ui/core/stores/user'
import { WorkConfirm } from '../dialogs/WorkConfirm'
import { installKit } from '../install'

/** The address names a case after "#": the kit's by its file in ./cases, an area's as "team/picker" for ui/team/gallery/picker.vue. */
const cases = Object.fromEntries(Object.entries(import.meta.glob<{ default: Component }>(['./cases/*.vue', '../../*/gallery/*.vue']))
  .map(([path, load]) => [path.replace('./cases/', '').replace('../../', '').replace('/gallery/', '/').replace('.vue', ''), load]))

/** The sample account that is signed in: the company's creator, unless the address names another phone number behind `?as=`, or nobody by leaving that empty. */
const account = new URLSearchParams(location.search).get('as') ?? '13800000001'

spareSecondClicks()
stayInField()
endWordFirst()

/**
 * The slash is optional: "#/team/picker" and "#team/picker" both look up "team/picker". An empty
 * hash finds nothing and leads to the list.
 */
const load = cases[location.hash.replace(/^#\/?/, '')]
if (!load) {
  // The hash is read once, at start. From an address without a query, the question mark makes the
  // link load the page anew; a bare hash would only change the address.
  document.body.innerHTML = `<ul>${Object.keys(cases).map(name => `<li><a href="?#${name}">${name}</a></li>`).join('')}</ul>`
} else {
  const app = createApp({
    setup() {
      // For code that calls `usePage`, such as `useScrollEnd`. `shown` stays true, since no other
      // tab can hide the case.
      providePage({ path: '/', name: 'gallery', shown: ref(true) })
      // `Case` is declared further down, so this function may run only once the module is there.
      // Mounting before that would throw.
      return () => h(Case)
    },
  }).use(createPinia())
  standardControls(app)
  installKit(app)
  app.directive('copy', copy)
  app.directive('bid-role', bidRole)
  handOver({ confirm: WorkConfirm, leaveCompany: async () => {}, user: useUserStore, graphical: useGraphicalStore })
  void insertIconSprite()
  // Needs the Pinia installed above, since `signIn` uses stores outside a component. A failed
  // sign-in is only logged, and the case is drawn all the same.
  if (account) await signIn().catch(console.warn)

  const { default: Case } = await load()
  // Memory history leaves the browser's address, which names the case, alone. The one route
  // matches any path, so a case that navigates still has a current route.
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:path(.*)*', name: 'gallery', component: Case }] })
  await router.push('/')
  app.use(router).mount('#app')
}

async function signIn() {
  const keys = dataOf(await loginByPwd({ loginCode: account, loginPwd: 'vuru2026' }))
  // Ends in the `catch` of the caller, before any token is stored.
  if (keys.loginStatus !== 1) throw new Error('The service wants a captcha first')
  const user = useUserStore()
  user.token = keys.token
  startSignIn(keys)
  // Token and keys are in place before these three start. If one fails, `signIn` rejects at once,
  // but the others run on and may still fill their stores.
  await Promise.all([user.getUserInfo(), user.getEnterpriseInfo(), useGraphicalStore().getWallpaperConfiguration()])
}
