import { expect, it } from 'vitest'
import { drawLine } from './tables'

it.each([
  ['where the first column stands at the right', [0, 50, 120, 220], { logicalGridColumn: 0 }, 120, [1800, 1600, 1000]],
  ['beside the edge of the table, which stays', [0, 1, 100, 200], {}, 1, [220, 1780, 2000]],
])('moves only the dragged line, %s', (_, columnEdges, shown, from, widths) => {
  const cell = { kind: 'element' }
  const { ops: [{ columnWidthsTwips }] } = drawLine([{ cells: [cell, cell, cell] }], { tableId: '1', columnEdges, rows: [{ cells: [shown] }] }, from, 200)
  expect(columnWidthsTwips).toEqual(widths)
})
