/** A newly chosen one goes to the front. */
export const toggled = <Item>(chosen: Item[], item: Item) => chosen.includes(item) ? chosen.filter(each => each !== item) : [item, ...chosen]
