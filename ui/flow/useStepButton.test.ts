/*
 * Checks which button a step gets and where a click on it leads. Navigation and the question
 * dialog are mocks that keep their calls, so the second test looks at the untouched dialog before
 * it makes the call that opens it.
 */
import { expect, it, vi } from 'vitest'
import { getCurBtn, useStepButton } from './useStepButton'

const { navigateTo, WorkConfirm } = vi.hoisted(() => ({ navigateTo: vi.fn(), WorkConfirm: vi.fn() }))
vi.mock('./useNavigate', () => ({ useNavigate: () => ({ navigateTo }) }))
vi.mock('@/ui/kit/dialogs/WorkConfirm', () => ({ WorkConfirm }))

// In the second row index 30 counts instead of code 70, and 30 is a judged step, hence 'watch'.
it.each([
  [{ currentNodeCode: 0 }, '进入分析', 'edit'],
  [{ currentNodeCode: 70, currentNodeIndex: 30 }, '进入审核', 'watch'],
  [{ currentNodeCode: 50 }, '进入编辑', 'edit'],
  [{ currentNodeCode: 70, stepOpenBidSignatureStatus: 0 }, '已完成签章', 'edit'],
  [{ currentNodeCode: 70, stepOpenBidSignatureStatus: 1 }, '记录递交结果', 'edit'],
  [{ currentNodeCode: 70 }, '已完成签章', 'edit'],
] as const)('has the right button for %o: "%s", which opens the step to %s', (step, text, type) => expect(getCurBtn(step)).toMatchObject({ text, type }))

it('asks whether the documents are signed at the submission step alone, even if its button leads elsewhere', () => {
  const { enterStep } = useStepButton()
  const unsigned = { instId: 7, currentNodeCode: 70, stepOpenBidSignatureStatus: 0 } as const
  void enterStep({ ...unsigned, currentNodeCode: 50 })
  expect(navigateTo.mock.lastCall?.[1]).toBe('/workbench/page/edit-bidding-documents-page')
  expect(WorkConfirm).not.toHaveBeenCalled()
  // The mocked dialog never calls back, so this promise stays pending and nothing is sent to the
  // service.
  void enterStep(unsigned, { path: '/view' })
  expect(WorkConfirm).toHaveBeenCalledOnce()
  void enterStep({ ...unsigned, stepOpenBidSignatureStatus: 1 }, { path: '/view' })
  expect(navigateTo.mock.lastCall?.[1]).toBe('/view')
})
