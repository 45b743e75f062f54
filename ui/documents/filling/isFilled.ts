import type { FillData } from '@/contract/documents/fill-data'
import { isStored } from '@/ui/kit/uploads/files'

/** Whether a field is filled in. An empty list, a file that isn't stored yet and 0 don't count. */
export function isFilled(value?: FillData[keyof FillData] | null): boolean {
  if (Array.isArray(value)) return value.length > 0
  return value && typeof value === 'object' ? isStored(value) : Boolean(value)
}
