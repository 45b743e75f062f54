/*
 * Defines the list of drafts. The value of its one tab isn't what the service gets, since
 * `listType` 0 is sent instead. Ticked drafts are deleted with the same request as collected
 * projects, but here the deletion isn't tied to a role or tab.
 */
import { getDraftBoxList } from '@/ui/core/api/bid-flow/lists'
import { removeBidList } from '@/ui/core/api/bid-flow/starting'
import { defineProjectList, tenderColumns } from '../defineProjectList'
import type { ProjectButton } from '../project-buttons'

const goOn: ProjectButton = { label: '继续编辑', path: '/workbench/index/create-bidding-project', check: 'ask' }

/** Projects whose creation was left unfinished. */
export default defineProjectList(() => ({
  tip: '创建投标项目未完成的项目将会保存至草稿箱，草稿保存30天',
  request: getDraftBoxList,
  // A single tab, which only serves as the title.
  tabs: [{ value: 'collected', label: '草稿箱' }],
  listType: 0,
  columns: [
    'select', 'projName', 'projCode', 'bidApplyTimeEnd', 'secBudget', 'bidOpenTime', 'qualification', 'createUser', 'projSourceName',
    ...tenderColumns, 'query',
  ],
  buttons: () => [goOn],
  deletion: { request: removeBidList },
}))
