// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { drawings, firstIcons } from './drawings'
import { insertFirstIcons, insertIconSprite } from './sprite'

/**
 * Queried anew at each call, since `insert` replaces the markup of the sprite as a whole.
 */
const symbols = () => [...document.querySelectorAll('#icon-sprite > symbol')]

it('holds the icons of the sign-in page until all others have loaded, each with its drawing', async () => {
  await insertFirstIcons()
  expect(symbols().map(symbol => symbol.id)).toEqual(firstIcons)

  // `insertFirstIcons` looks at `complete` only after its import, so the full set stays in the
  // page whichever import settles first.
  await Promise.all([insertIconSprite(), insertFirstIcons(), insertIconSprite()])
  expect(symbols().map(symbol => symbol.id)).toEqual(Object.keys(drawings))
  expect(symbols().filter(symbol => !symbol.getAttribute('viewBox') || !symbol.querySelector('path'))).toEqual([])
})
