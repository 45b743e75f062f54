import type { FillData } from '@/contract/documents/fill-data'
import { isStored } from '@/ui/kit/uploads/files'

/** Whether a field holds something: neither an empty list, nor a file that isn't stored, nor 0. */
export function isFilled(value?: FillData[keyof FillData] | null): boolean {
  if (Array.isArray(value)) return value.length > 0
  return value && typeof value === 'object' ? isStored(value) : Boolean(value)
}
