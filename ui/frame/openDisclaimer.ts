import { useRouter } from '@/ui/core/router/router'

/** To be accepted before the first bid project; afterwards its user is back on the page on display now. */
export function openDisclaimer(): void {
  const router = useRouter()
  void router.push({ path: '/workbench/disclaimer', state: { opener: router.currentRoute.value.fullPath } })
}
