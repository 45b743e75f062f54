import { isHeardAtLast } from '@/ui/core/second-clicks'

/** People double-click. The second click would undo the first, or do it again, also to the next entry of a list without keys. */
export const isFirstClick = ({ detail }: MouseEvent): boolean => detail < 2 || isHeardAtLast()
