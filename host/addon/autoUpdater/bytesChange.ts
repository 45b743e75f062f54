const units = ['B', 'KB', 'MB', 'GB']

/** Writes a size in the largest unit of which it is at least a tenth, with two decimals unless they are zeros. */
export function bytesChange(limit: number): string {
  let unit = 0
  while (unit < units.length - 1 && limit >= 0.1 * 1024 ** (unit + 1)) unit++
  return (limit / 1024 ** unit).toFixed(2).replace('.00', '') + units[unit]
}
