/*
 * Binds the requests behind the personal home page counts and project lists to their paths. None
 * goes through `moving`, so pinning a task leaves `projectMoves` as it was.
 */
import { post } from '../../request/post'

export const getHomepageData = post('/lh-bidctr/uws/pe/home_part_count')

export const getAllProjects = post('/lh-bidctr/uws/pe/inst/proj/all')
export const getMyTaskList = post('/lh-bidctr/uws/pe/inst/task/list')
/** `sortNum` 999 pins the task, 100 unpins it. */
export const setMyTaskTop = post('/lh-bidctr/uws/pe/inst/task/top')
export const getDecryptList = post('/lh-bidctr/uws/pe/decrypt_project')
export const getRecycledList = post('/lh-bidctr/uws/pe/inst/recycled/list')
export const getArchivedList = post('/lh-bidctr/uws/pe/inst/archived/list')
