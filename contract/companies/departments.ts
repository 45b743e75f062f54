import type { Id, Listing, Nothing, Paging } from '../envelope'
import type { HeadImage } from '../files'

export interface Department {
  deptId: Id
  /** 0 on the root, which stands for the whole company. */
  parentId: Id
  deptName: string
  deptUserNum: number
  deptHeadUserId?: Id
  deptHeadNickname: string
  sortNum?: number
}

export interface NewDepartment {
  deptName: string
  parentId?: Id
  deptHeadUserId?: Id
  sortNum?: Id
}

/** A department or a member of the member picker. */
export interface OrgTreeNode {
  /** A department's id or a member's user id. A department and a member may have the same one. */
  id: Id
  label: string
  /** On members only. */
  headUrl?: HeadImage
  /** On members only: it tells them from departments. */
  userDeptId?: Id
  /** On departments only. */
  children?: OrgTreeNode[]
}

export interface DepartmentServices {
  /** Flat, the root first, never paged. */
  '/lh-comp/uws/ent_rbac/ent/dept/mgr/list': { request: Paging & { deptName?: string }, reply: Department[] }
  /** Answers the message that tells the user of the success. */
  '/lh-comp/uws/ent_rbac/ent/dept/mgr/add': { request: NewDepartment, reply: string }
  '/lh-comp/uws/ent_rbac/ent/dept/mgr/del': { request: { deptId: Id }, reply: Nothing }
  '/lh-comp/uws/ent_rbac/ent/dept/move/user': { request: { sourceDeptId: Id, targetDeptId: Id }, reply: Nothing }
  '/lh-comp/uws/ent/notice/select_user': { request: { entId?: Id }, reply: OrgTreeNode }
  '/lh-comp/uws/ent/notice/ent_user_list': { request: { entId?: Id, nickName?: string }, reply: Listing<OrgTreeNode> }
}
