import NProgress from 'nprogress'
import type { RouteLocationNormalized, RouteLocationRaw } from 'vue-router'
import { getEnterpriseListAtStart, getUserInfoAtStart } from '../api/account'
import { getUserRoleQuietly } from '../api/roles'
import { getToken, isRefreshTokenExpired } from '../storage/sign-in-keys'
import { useGraphicalStore } from '../stores/graphical'
import { useUserStore } from '../stores/user'
import { isOthersEntry } from './entry-owner'
import { addRouteTables, hasRouteTables } from './router'
import { whenConnected } from './when-connected'

const whiteListRouteNames = ['Login', 'Register', 'ErrorPage404', 'SvgView']
const openPath = '/national-bid/bid-detail'
const companyPages = /^\/(workbench|enterprise|team)\//

type Target = RouteLocationNormalized
type Decision = true | RouteLocationRaw

/** A decision for a navigation that a newer one has overtaken would still win, so it is never made. */
let newest: Target

export async function guard(to: Target): Promise<Decision> {
  newest = to
  NProgress.start()
  document.title = getPageTitle(to)
  return getToken() ? forSignedIn(to) : forAnybody(to)
}

export function getPageTitle({ meta }: Target): string {
  return meta.title ? `${meta.title} - 鹿禾vuru` : '鹿禾vuru'
}

async function forSignedIn(to: Target): Promise<Decision> {
  const user = useUserStore()
  const graphical = useGraphicalStore()
  if (to.path === '/login' && !isRefreshTokenExpired()) return '/'
  if (graphical.lockStatus && !['/lock', '/login'].includes(to.path)) return '/lock'
  if (user.userId && hasRouteTables()) return own(to)
  try {
    await whenConnected(async () => {
      await user.getUserInfo(getUserInfoAtStart)
      await user.learnCompany(getEnterpriseListAtStart)
    }, () => newest === to)
  } catch (error) {
    // A refusal that ends the sign-in opens the sign-in page by itself, but without the page to go on to afterwards: here it is added.
    if (newest !== to && (newest.path !== '/login' || getToken())) return true
    console.warn('[permisison warn]', error)
    user.reset()
    return signInFor(to)
  }
  if (newest !== to) return true
  graphical.getWallpaperConfiguration().catch(() => undefined)
  addRouteTables()
  return again(to)
}

async function own(to: Target): Promise<Decision> {
  if (to.path !== '/desktop' && isOthersEntry()) return '/desktop'
  await learnRoles(to)
  return true
}

/** What the user may do in the company can change while the client is open, so it is asked for again. Pages wait for the answer only as long as there has been none. */
async function learnRoles({ path }: Target) {
  const user = useUserStore()
  if (!user.enterpriseInfo.entId || user.knowsRoles && !companyPages.test(path)) return
  // Without an answer the next page asks again.
  const answer = user.getUserRoleInfo(getUserRoleQuietly).catch(() => undefined)
  if (!user.knowsRoles) await answer
}

function forAnybody(to: Target): Decision {
  if (!whiteListRouteNames.includes(to.meta.name ?? '') && to.path !== openPath) return signInFor(to)
  if (to.matched.length) return true
  addRouteTables()
  return again(to)
}

function signInFor({ path }: Target): Decision {
  return { path: '/login', query: { redirect: path } }
}

/** The same address, now that its screen is known. */
function again({ path, query, hash }: Target): Decision {
  return { path, query, hash, replace: true }
}
