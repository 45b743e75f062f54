import { expect, it } from 'vitest'
import { drawLine } from './tables'

it('moves the drawn line also where the first column stands at the right', () => {
  const cell = { kind: 'element', logicalGridColumn: 0 }
  const { ops: [{ columnWidthsTwips }] } = drawLine([{ cells: [cell, cell, cell] }], { tableId: '1', columnEdges: [0, 50, 120, 220], rows: [{ cells: [cell] }] }, 120, 200)
  expect(columnWidthsTwips).toEqual([1800, 1600, 1000])
})
