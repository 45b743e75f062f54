const letters = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789'

/** 24 letters and digits that nobody can guess. */
export function randomText(): string {
  return Array.from(crypto.getRandomValues(new Uint32Array(24)), number => letters[number % letters.length]).join('')
}
