/** Whether something opens at the address. Other sites tell no more than that they answer, our files also whether they are there. */
export async function isReachable(address: string): Promise<boolean> {
  const look = new AbortController()
  const ask = (mode: RequestMode) => fetch(address, { mode, credentials: 'omit', signal: look.signal })
  try {
    const { type, ok } = await ask('cors').catch(() => ask('no-cors'))
    return type === 'opaque' || ok
  } catch {
    return false
  } finally {
    // The frame loads it for itself.
    look.abort()
  }
}
