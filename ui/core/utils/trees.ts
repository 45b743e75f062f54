export type TreeNode<Item> = Item & { children?: TreeNode<Item>[] }

/** The roots of a flat list. A leaf has no `children`; what names a missing parent becomes a root. */
export function listToTree<Item extends object>(list: readonly Item[], idKey: keyof Item, parentKey: keyof Item): TreeNode<Item>[] {
  const nodes = new Map(list.map(item => [String(item[idKey]), { ...item } as TreeNode<Item>]))
  const roots: TreeNode<Item>[] = []
  for (const node of nodes.values()) {
    const parent = nodes.get(String(node[parentKey]))
    if (parent && parent !== node) (parent.children ??= []).push(node)
    else roots.push(node)
  }
  return roots
}

/** The node and all below it, parents before their children. */
export function flattenTree<Node extends { children?: Node[] | null }>(node: Node): Node[] {
  return [node, ...(node.children ?? []).flatMap(child => flattenTree(child))]
}
