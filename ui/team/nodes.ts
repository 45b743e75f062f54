import type { OrgTreeNode } from '@/contract/companies/departments'
import { flattenTree } from '@/ui/core/utils/trees'
import { keyOf } from './picking/keyOf'

/** What has no `userDeptId` is taken for a department, and who lists people alone may leave it out. */
export const asMember = (person: OrgTreeNode): OrgTreeNode => ({ ...person, userDeptId: person.userDeptId ?? person.id })

/** A company's departments and people by their keys. The first node of a key counts. */
export const nodesOf = (tree: OrgTreeNode) => new Map(flattenTree(tree).reverse().map(node => [keyOf(node), node]))

/**
 * A choice as the tree has it; nothing for who isn't in there, having left the company for one. Stored choices may be
 * known by id and label alone: where a department and a person share the id, the label tells which was meant.
 */
export function nodeOf(choice: OrgTreeNode, nodes: ReadonlyMap<string, OrgTreeNode>): OrgTreeNode | undefined {
  const person = nodes.get(keyOf(asMember(choice)))
  const department = choice.userDeptId ? undefined : nodes.get(keyOf(choice))
  return department && (!person || department.label === choice.label) ? department : person
}
