import type { OrgTreeNode } from '@/contract/companies/departments'

/** A member and a department may bear the same id. */
export const keyOf = ({ id, userDeptId }: Pick<OrgTreeNode, 'id' | 'userDeptId'>) => `${userDeptId ? 'member' : 'department'} ${id}`
