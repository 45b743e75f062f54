import type { MemberRow } from '@/contract/companies/members'
import { checkEnterpriseRole } from '@/ui/core/utils/roles'

export type Command = 'updateDept' | 'editInfo' | 'removeTeam'

export const labels: Record<Command, string> = { updateDept: '修改所属部门', editInfo: '编辑成员信息', removeTeam: '移出团队' }

const all: Command[] = ['updateDept', 'editInfo', 'removeTeam']

/** What the viewer can do with a member. The creator stays, and super administrators leave one another alone. */
export function getExtraFields({ roleList }: MemberRow): Command[] {
  const role = roleList[0]?.roleCode
  if (checkEnterpriseRole(['0'])) return role === '0' ? all.slice(0, 2) : all
  if (checkEnterpriseRole(['root'])) return role === '1000' ? all : []
  return all
}
