import { expect, it } from 'vitest'
import { useFieldOptions } from './useFieldOptions'

it('keeps the options that were set while others were loading', async () => {
  const loaded = Promise.resolve([{ value: 'late' }])
  const { options, loading, setFieldOptions } = useFieldOptions([{ request: () => loaded }], () => 'kind')
  setFieldOptions('kind', [{ value: 'set' }])
  await expect.poll(() => loading.kind).toBe(false)
  expect(options.kind).toEqual([{ value: 'set' }])
})
