/** People double-click. The second click would delete what has moved up, or add another. */
export const isFirstClick = ({ detail }: MouseEvent): boolean => detail < 2
