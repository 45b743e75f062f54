/*
 * Runs the area store against a mocked request and checks that simultaneous callers share one
 * request, and that the store asks again until regions have come.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { useAreaStore } from './area'

const obtainRegionalInfo = vi.hoisted(() => vi.fn())
vi.mock('../api/reference', () => ({ obtainRegionalInfo }))
vi.mock('../router/router', () => ({}))

const regions = [{ regionCode: '350000', regionName: '福建省' }]

it('asks for the regions until they have come', async () => {
  setActivePinia(createPinia())
  const { getRegion } = useAreaStore()
  // The first answer holds null, so both early callers get an empty list.
  for (const data of [null, regions]) obtainRegionalInfo.mockResolvedValueOnce({ code: 0, data })

  expect(await Promise.all([getRegion(), getRegion()])).toEqual([[], []])
  for (let time = 0; time < 2; time++) expect(await getRegion()).toEqual(regions)
  expect(obtainRegionalInfo).toHaveBeenCalledTimes(2)
})
