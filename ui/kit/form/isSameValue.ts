/** Controls put a value into words of their own: 300 for "300.00", and an empty text for none. */
const gist = (value: unknown) => JSON.stringify(value, (_, part: unknown) => {
  if (part === '' || part === null) return undefined
  const isNumber = typeof part === 'number' || typeof part === 'string' && /^-?\d+\.\d+$/.test(part)
  return isNumber ? String(Number(part)) : part
})

/** Whether a form that was given the one value and holds the other was left alone. */
export const isSameValue = (one: unknown, other: unknown) => gist(one) === gist(other)
