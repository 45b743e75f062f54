import type { SignedIn } from '../engine/gateway'
import { number } from '../engine/read'
import { ownerOf } from '../platform/uploads'

/** Reads or shows several fields that are of one kind. */
export function each<Row extends object, Name extends string & keyof Row, Value>(
  row: Row, names: readonly Name[], change: (value: Row[Name]) => Value,
): Record<Name, Value> {
  return Object.fromEntries(names.map(name => [name, change(row[name])])) as Record<Name, Value>
}

/** Reads the ids of the uploaded files that a form names. */
export function files(call: SignedIn): (sent: unknown) => number[] {
  const owner = ownerOf(call)
  return sent => call.files.references(sent, owner)
}

/** The id of another record; 0 stands for none. */
export function reference(sent: unknown): number | undefined {
  return number(sent) || undefined
}
