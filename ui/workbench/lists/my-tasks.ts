import { getTaskList } from '@/ui/core/api/bid-flow/lists'
import { defineProjectList, tabsOf } from '../defineProjectList'
import { viewButton } from '../project-buttons'
import { useTaskButton } from './useTaskButton'

/** The steps that wait for the member, and those that the member has finished. */
export default defineProjectList(() => {
  const taskButton = useTaskButton()
  return {
    title: '我的任务',
    request: getTaskList,
    tabs: tabsOf('未完成', '已完成'),
    search: ['projName', 'taskOpenTime'],
    columns: [
      { key: 'projName', leadsNowhere: true }, { key: 'stepName', label: '招标流程' }, 'stepStatus', 'stepOptUser', 'bidOpenTime', 'headUser', 'userGroupName', 'query',
    ],
    // In the second tab, a project stands once for each of its finished steps.
    repeats: 2,
    buttons: (row, tab) => tab === 1 ? taskButton(row) : [viewButton()],
  }
})
