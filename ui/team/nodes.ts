import type { OrgTreeNode } from '@/contract/companies/departments'
import { flattenTree } from '@/ui/core/utils/trees'
import { keyOf } from './picking/keyOf'

/** Marks a node as a person. Without `userDeptId` it would count as a department, and lists of people may leave that out. */
export const asMember = (person: OrgTreeNode): OrgTreeNode => ({ ...person, userDeptId: person.userDeptId ?? person.id })

/** A company's departments and people by their keys. If a key occurs twice, the first node counts. */
export const nodesOf = (tree: OrgTreeNode) => new Map(flattenTree(tree).reverse().map(node => [keyOf(node), node]))

/**
 * Finds a chosen person or department in the company's tree; undefined if they have left it. A stored choice may have
 * only an id and a label: if a department and a person share the id, the label tells which was meant.
 */
export function nodeOf(choice: OrgTreeNode, nodes: ReadonlyMap<string, OrgTreeNode>): OrgTreeNode | undefined {
  const person = nodes.get(keyOf(asMember(choice)))
  const department = choice.userDeptId ? undefined : nodes.get(keyOf(choice))
  return department && (!person || department.label === choice.label) ? department : person
}
