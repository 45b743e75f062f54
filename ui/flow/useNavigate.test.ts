// @vitest-environment happy-dom
import { ElMessage } from 'element-plus'
import { expect, it, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { useNavigate } from './useNavigate'
import { useTenderPapers } from './useTenderPapers'

/**
 * The catch-all route accepts each address, so the tests can compare addresses without real pages.
 */
const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:any(.*)*', component: {} }] })
// Vitest moves this call above the imports. That works because `router` is read only when
// `useRouter` is called, by which time it exists.
vi.mock('@/ui/core/router/router', () => ({ useRouter: () => router }))

const { navigateTo } = useNavigate()
const { openNotice, openTenderFile } = useTenderPapers()
/**
 * Code 0 beside index 50 shows that a step code of 0 is used and not skipped as empty. The "&" in
 * the id must arrive encoded, as a%26b.
 */
const at = { instId: 7, projName: '泵站 & 管网', projSecId: 'a&b', currentNodeCode: 0, currentNodeIndex: 50 }

// The page code falls back from `currentNodeCode` to `currentNodeIndex` and then to 0: a null code
// gives 50, a row with neither gives 0. A missing or empty type becomes 0.
it.each([
  ['a step to work on', () => navigateTo(at, '/step', { id: 'instId', type: 'edit' }), '/step?instId=7&type=edit&pageCode=0'],
  ['a project without a step', () => navigateTo({ instId: 7 }, '/view', { id: 'instId', type: '' }), '/view?instId=7&type=0&pageCode=0'],
  ['a task', () => navigateTo({ ...at, currentNodeCode: null }, '/step', { id: 'instId' }), '/step?instId=7&type=0&pageCode=50'],
  ['a path with a query of its own', () => navigateTo(at, '/view?resource=recycle', { id: 'instId' }), '/view?resource=recycle&instId=7&type=0&pageCode=0'],
  ['a mere path', () => navigateTo(at, '/home?tab=1'), '/home?tab=1'],
  ['the library\'s notice', () => openNotice({ ...at, bidNoticeSrcUrl: '' }), '/national-bid/bid-detail?id=a%26b'],
  ['the notice\'s own site', () => openNotice({ ...at, bidNoticeSrcUrl: 'a.cn' }), '/workbench/page/external-website-page?bidNoticeSrcUrl=a.cn&type=0&pageCode=0'],
  ['a detail\'s tender file', () => openTenderFile({ ...at, projName: '泵站', bidFlowFileId: 9 }), `/workbench/page/preview-files?projName=${encodeURIComponent('泵站')}&type=9&pageCode=0`],
  ['a row\'s tender file', () => openTenderFile({ ...at, projName: 'a', bidFlowFile: { fileId: 8 } }), '/workbench/page/preview-files?projName=a&type=8&pageCode=0'],
])('opens %s', async (_, open, address) => {
  // Starting from '/' keeps a case from passing on the address that the former one left.
  await router.push('/')
  open()
  // `navigateTo` returns before the router has arrived, so the address has to be awaited.
  await vi.waitFor(() => expect(router.currentRoute.value.fullPath).toBe(address))
})

it('tells that there is no tender file', async () => {
  const error = vi.spyOn(ElMessage, 'error')
  await router.push('/')
  openTenderFile(at)
  expect(error).toHaveBeenCalledWith('暂无招标文件，请前往招标公告源地址下载')
  expect(router.currentRoute.value.path).toBe('/')
})
