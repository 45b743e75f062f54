/*
 * Checks that `detail.load` adds the caller's `instId` to the reply's data. The other requests are
 * bare mocks, since loading the detail doesn't call them.
 */
import { expect, it, vi } from 'vitest'
import type { ProjectDetail } from '@/contract/projects/project'
import { useProject } from './useProject'

it('knows the id of a project whose details come without it', async () => {
  const getInstDetail = async () => ({ code: 0, message: '', data: { projName: '桥梁工程' } as ProjectDetail })
  const { detail } = useProject(7, { getInstDetail, getDynamicList: vi.fn(), getBidFlowFileList: vi.fn(), sendDynamicComment: vi.fn() })
  await detail.load(0)
  expect(detail.data).toEqual({ instId: 7, projName: '桥梁工程' })
})
