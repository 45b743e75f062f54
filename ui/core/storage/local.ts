/*
 * Local storage in the common format: the JSON text of a record whose `data` holds the value. An absent
 * key, and one written with `undefined`, read as absent.
 */

export function readLocal<Value>(key: string): Value | undefined {
  const text = localStorage.getItem(key)
  return text === null ? undefined : recordIn(text)?.data
}

export function writeLocal(key: string, value: unknown): void {
  localStorage.setItem(key, JSON.stringify({ data: value }))
}

export function removeLocal(key: string): void {
  localStorage.removeItem(key)
}

function recordIn(text: string) {
  try {
    return JSON.parse(text)
  } catch {
    return { data: text }
  }
}

/** The functions that read, write and remove one key. */
export function localEntry<Value>(key: string) {
  return {
    get: () => readLocal<Value>(key),
    set: (value: Value) => writeLocal(key, value),
    remove: () => removeLocal(key),
  }
}
