import { expect, it, vi } from 'vitest'
import { getCurBtn } from './useStepButton'

vi.mock('@/ui/kit/dialogs/WorkConfirm', () => ({}))

it.each([
  [{ currentNodeCode: 0 }, '进入分析', 'edit'],
  [{ currentNodeCode: 70, currentNodeIndex: 30 }, '进入审核', 'watch'],
  [{ currentNodeCode: 50 }, '进入编辑', 'edit'],
  [{ currentNodeCode: 70, stepOpenBidSignatureStatus: 0 }, '已完成签章', 'edit'],
  [{ currentNodeCode: 70, stepOpenBidSignatureStatus: 1 }, '记录递交结果', 'edit'],
  [{ currentNodeCode: 70 }, '已完成签章', 'edit'],
] as const)('goes on with %o', (step, text, type) => expect(getCurBtn(step)).toMatchObject({ text, type }))
