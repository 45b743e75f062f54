import { expect, it, vi } from 'vitest'
import { useFieldOptions } from './useFieldOptions'

it('keeps the options that were set while others were loading', async () => {
  const loaded = Promise.resolve([{ value: 'late' }])
  const { options, loading, setFieldOptions } = useFieldOptions([{ request: () => loaded }], () => 'kind')
  setFieldOptions('kind', [{ value: 'set' }])
  await expect.poll(() => loading.kind).toBe(false)
  expect(options.kind).toEqual([{ value: 'set' }])
})

it('asks again for a list that failed, also where another field has it asked for', async () => {
  const request = vi.fn(async () => [{ value: 1 }]).mockRejectedValueOnce(new Error('No answer'))
  const fields = [{ prop: 'who', request }, { prop: 'who' }]
  const { options, loading, retry } = useFieldOptions(fields, ({ prop }) => prop)
  await expect.poll(() => loading.who).toBe(false)
  retry(fields[1]!)
  await expect.poll(() => options.who).toEqual([{ value: 1 }])
})
