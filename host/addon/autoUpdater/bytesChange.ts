const units = ['B', 'KB', 'MB', 'GB']

/** A size with two decimals, none when they are zeros. The next unit begins at a tenth of it. */
export function bytesChange(limit: number): string {
  let unit = 0
  while (unit < units.length - 1 && limit >= 0.1 * 1024 ** (unit + 1)) unit++
  return (limit / 1024 ** unit).toFixed(2).replace('.00', '') + units[unit]
}
