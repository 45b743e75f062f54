/*
 * Tests the question asked before work near the bid opening, and the button shown for projects
 * that a user may not open. The dialog is replaced by a mock that answers at once.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import type { ProjectRow } from '@/contract/projects/project'
import type { WorkConfirmOptions } from '@/ui/kit/dialogs/WorkConfirm'
import { checkOpening } from './checkOpening'
import { guardedView } from './project-buttons'

const { WorkConfirm } = vi.hoisted(() => ({ WorkConfirm: vi.fn<(options: WorkConfirmOptions) => void>() }))
// Vitest moves this call above the imports, so the mock it uses has to come from `vi.hoisted`.
vi.mock('@/ui/kit/dialogs/WorkConfirm', () => ({ WorkConfirm }))
// `mockReset` returns the mock, and Vitest would call a returned function as cleanup; `void`
// prevents that.
beforeEach(() => void WorkConfirm.mockReset())

it.each([
  ['ask', 2, true, undefined],
  ['ask', 1, true, /即将截止/],
  ['ask', 0, false, /已开标/],
  ['block', 1, true, undefined],
  ['block', 0, false, /已开标/],
  [undefined, 0, true, undefined],
] as const)('with the check "%s" and the opening state %i, a user who confirms every question can go on: %s', async (check, status, goesOn, words) => {
  WorkConfirm.mockImplementation(({ callback }) => callback?.('confirm'))
  expect(await checkOpening(status, check)).toBe(goesOn)
  // Without expected words, the message must be empty, which means that no dialog was opened.
  expect(WorkConfirm.mock.lastCall?.[0].message ?? '').toMatch(words ?? /^$/)
})

it('doesn\'t go on with the work unless the user confirms', async () => {
  WorkConfirm.mockImplementation(({ callback }) => callback?.('close'))
  expect(await checkOpening(1, 'ask')).toBe(false)
})

it.each([
  [[{ realName: '<b>周</b>' }], '&lt;b&gt;周&lt;/b&gt;'],
  [[], '-'],
])('tells users who may not open a project whom to ask: %j', (headUser: object[], name) => {
  const project = { canLookDetail: false, headUser } as ProjectRow
  const button = guardedView(project, project.headUser)
  if ('act' in button) void button.act()
  expect(WorkConfirm.mock.lastCall?.[0].message?.split('<br>')[1]).toBe(`项目负责人：${name}`)
})
