/*
 * Covers the start address, signing in, registering, the error page and the redirect helper. The
 * sign-in page is imported directly and is there at once, while the other pages load on demand.
 */
import type { RouteRecordRaw } from 'vue-router'
import Login from '@/ui/frame/sign-in/Login.vue'

/** The routes that exist before anybody has signed in. */
export const constantRoutes: RouteRecordRaw[] = [
  { path: '/', redirect: '/desktop' },
  {
    path: '/redirect',
    // The frame is the parent here too, so the layout surrounds the redirect page.
    component: () => import('./framed'),
    children: [{ path: '/redirect/:path(.*)', component: () => import('@/ui/core/router/Redirect.vue') }],
  },
  { path: '/login', component: Login, meta: { name: 'Login' } },
  { path: '/register', component: () => import('@/ui/frame/sign-in/Register.vue'), meta: { name: 'Register' } },
  { path: '/404', component: () => import('@/ui/frame/previews/ErrorPage404.vue'), meta: { name: 'ErrorPage404' } },
]
