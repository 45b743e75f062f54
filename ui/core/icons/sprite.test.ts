// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { insertIconSprite } from './sprite'

it('holds every icon once, in the order of a folder of files', async () => {
  await insertIconSprite()
  await insertIconSprite()
  expect(document.querySelectorAll('#icon-sprite')).toHaveLength(1)

  const symbols = [...document.querySelectorAll('#icon-sprite > symbol')]
  const files = symbols.map(symbol => `${symbol.id}.svg`)
  expect(new Set(files).size).toBe(370)
  expect(files).toEqual(files.toSorted())
  expect(symbols.filter(symbol => !symbol.getAttribute('viewBox') || !symbol.querySelector('path'))).toEqual([])
})
