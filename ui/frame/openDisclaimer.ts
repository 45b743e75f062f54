import { useRouter } from '@/ui/core/router/router'

/** Opens the disclaimer, which is to be accepted before the first bid project. Afterwards the user is back on the present page. */
export function openDisclaimer(): void {
  const router = useRouter()
  void router.push({ path: '/workbench/disclaimer', state: { opener: router.currentRoute.value.fullPath } })
}
