/** Removes the item if it is chosen, or else adds it in front. */
export const toggled = <Item>(chosen: Item[], item: Item) => chosen.includes(item) ? chosen.filter(each => each !== item) : [item, ...chosen]
