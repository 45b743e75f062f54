/*
 * Offers the jumps to fixed pages of the client as functions, which start the navigation without
 * waiting for it and put a record's keys into the query.
 */
import type { Id } from '@/contract/envelope'
import { useRouter } from '../../router/router'

export function usePathJump() {
  const router = useRouter()

  function toUnlessThere(path: string): void {
    // Only the path is compared, whatever the query holds.
    if (router.currentRoute.value.path !== path) void router.push(path)
  }

  return {
    toDesktop: () => toUnlessThere('/desktop'),
    toDownload: () => toUnlessThere('/download'),
    toRobotConfig: () => void router.push('/national-bid/collect-robot'),
    toCenterDetail: (code: string) => void router.push({ path: '/national-bid/center-detail', query: { code } }),
    toEnterpriseDetail: (query: { id: Id, name: string }) => void router.push({ path: '/national-bid/enterprise-detail', query }),
  }
}
