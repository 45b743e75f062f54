// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import type { FlowStep } from '@/contract/projects/instance'
import LhBiddingProcess from './LhBiddingProcess.vue'

/**
 * The calls of vi.mock are moved above the imports, so their factories can use only what
 * vi.hoisted has created by then. Ordinary constants wouldn't be initialised yet.
 */
const { navigateTo, WorkConfirm } = vi.hoisted(() => ({ navigateTo: vi.fn(), WorkConfirm: vi.fn() }))
// Hands out the same spy at every call of useNavigate, so that the tests see the component's
// calls.
vi.mock('../useNavigate', () => ({ useNavigate: () => ({ navigateTo }) }))
vi.mock('@/ui/kit/dialogs/WorkConfirm', () => ({ WorkConfirm }))

/**
 * The defaults describe a step that isn't the current one. As `more` is spread last, a test names
 * just what differs.
 */
const step = (currentNodeCode: number, more: Partial<FlowStep> = {}) =>
  ({ name: `n${currentNodeCode}`, stepName: `${currentNodeCode}`, currentNodeCode, stepStatus: 10, stepOptUser: [], ...more }) as FlowStep

const draw = (list: FlowStep[], canHandle = true) => mount(LhBiddingProcess, { props: { instId: 7, list, canHandle } })
/**
 * Gives one text per row, with '' for a row without a button, so that the expected lists also show
 * which step has the button.
 */
const buttons = (list: FlowStep[], canHandle?: boolean) => draw(list, canHandle).findAll('li').map(row => row.find('button').exists() ? row.get('button').text() : '')

// In the first case the project stands at 40: step 10 can be viewed, 40 can be worked on, and 50
// has no button yet. With the statuses 20 and 30, even the current step offers only a view,
// although canHandle is true. Step 55 stays without a button despite lying before the current one.
it.each([
  ['to whose turn it is', [step(10), step(40, { isCurrentNode: true }), step(50)], true, ['查看', '进入决策', '']],
  ['to who only looks on', [step(10), step(40, { isCurrentNode: true }), step(50)], false, ['查看', '查看', '']],
  ['after the last step', [step(70), step(80, { isCurrentNode: true, stepStatus: 20 })], true, ['查看', '查看']],
  ['of a closed project', [step(70, { isCurrentNode: true, stepStatus: 30 })], true, ['查看']],
  ['before any step', [step(10), step(20)], true, ['', '']],
  ['at a step that the client doesn\'t know', [step(55), step(60, { isCurrentNode: true })], true, ['', '进入审核']],
])('has a button for each step that the project has reached, and for no later one: %s', (_, list, canHandle, shown) => expect(buttons(list, canHandle)).toEqual(shown))

it('opens the page of the step that was clicked, not that of the project\'s current step', async () => {
  const [first, current] = draw([step(10), step(50, { isCurrentNode: true })]).findAll('button')
  await first!.trigger('click')
  // The spy isn't reset between the clicks, so each check looks at the last call. A step that is
  // passed opens with 'watch', the current one with 'edit'.
  expect(navigateTo).toHaveBeenLastCalledWith(expect.objectContaining({ instId: 7, currentNodeCode: 10 }), '/workbench/page/analysis-review-page', { id: 'instId', type: 'watch' })
  await current!.trigger('click')
  expect(navigateTo).toHaveBeenLastCalledWith(expect.objectContaining({ instId: 7, currentNodeCode: 50 }), '/workbench/page/edit-bidding-documents-page', { id: 'instId', type: 'edit' })
})

it('asks whether the documents are signed only if the service says that they aren\'t', async () => {
  // Mounts a new list for each press. The status may be missing, 1 or 0, and only 0 may lead to
  // the question.
  const press = (stepOpenBidSignatureStatus?: 0 | 1) => draw([step(70, { isCurrentNode: true, stepOpenBidSignatureStatus })]).get('button').trigger('click')
  await press()
  await press(1)
  // Has to come before the press with 0, because the spy counts the calls of all three presses
  // together.
  expect(WorkConfirm).not.toHaveBeenCalled()
  await press(0)
  expect(WorkConfirm).toHaveBeenCalledOnce()
})
