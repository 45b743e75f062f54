/*
 * Checks with hand-made requests which list `useFieldOptions` keeps when loading, setting and
 * asking again overlap or fail.
 */
import { expect, it, vi } from 'vitest'
import { useFieldOptions } from './useFieldOptions'

it('keeps the options that were set while others were loading', async () => {
  const loaded = Promise.resolve([{ value: 'late' }])
  const field = { request: () => loaded }
  const { options, loading, setFieldOptions, renew } = useFieldOptions([field], () => 'kind')
  // The request is already under way here, so its reply must be dropped when it comes, and `renew`
  // below must not ask again.
  setFieldOptions('kind', [{ value: 'set' }])
  await expect.poll(() => loading.kind).toBe(false)
  renew(field)
  await loaded
  expect(options.kind).toEqual([{ value: 'set' }])
})

it('asks again for a list that failed, also for a field that shares the list of another one', async () => {
  const request = vi.fn(async () => [{ value: 1 }]).mockRejectedValueOnce(new Error('No answer'))
  const fields = [{ prop: 'who', request }, { prop: 'who' }]
  const { options, loading, retry } = useFieldOptions(fields, ({ prop }) => prop)
  await expect.poll(() => loading.who).toBe(false)
  // The field without a request goes first and borrows its sibling's. By the second round the list
  // is filled, so `retry` asks nothing: two calls in all, the failed one included.
  for (const field of [fields[1]!, fields[0]!]) {
    retry(field)
    await expect.poll(() => options.who).toEqual([{ value: 1 }])
  }
  expect(request).toHaveBeenCalledTimes(2)
})
