const KB = 1024
const MB = 1024 * KB
const GB = 1024 * MB

/** From ten thousand on in "w", cut and never rounded up: 19999 reads 1.9w. */
export function readingVolume(count: number | string, decimals = 1): string {
  const whole = Math.trunc(Number(count)) || 0
  if (whole < 10_000) return String(whole)
  const shift = 10 ** decimals
  return `${(Math.floor(whole * shift / 10_000) / shift).toFixed(decimals)}w`
}

export function getFileSize(bytes: number | string = 0): string {
  const size = Number(bytes)
  if (Number.isNaN(size)) return ''
  if (size >= GB) return `${(size / GB).toFixed(1)}GB`
  if (size >= MB) return `${(size / MB).toFixed(1)}MB`
  if (size >= KB) return `${(size / KB).toFixed(1)}KB`
  return `${size}B`
}

/** For the size and speed of running downloads: a unit starts at a tenth of itself, so that the figures stay short. */
export function bytesChange(bytes: number): string {
  const [unit, name] = bytes < 0.1 * KB ? [1, 'B'] : bytes < 0.1 * MB ? [KB, 'KB'] : bytes < 0.1 * GB ? [MB, 'MB'] : [GB, 'GB']
  return (bytes / unit).toFixed(2).replace(/\.00$/, '') + name
}
