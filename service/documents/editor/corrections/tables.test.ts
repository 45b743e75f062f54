/*
 * Checks the column widths that `drawLine` works out when a table's line is dragged, and when it
 * refuses to move one.
 */
import { expect, it } from 'vitest'
import { drawLine } from './tables'

const cell = { kind: 'element' }
const row = [{ cells: [cell, cell, cell] }]

it.each([
  ['where the first column stands at the right', [0, 50, 120, 220], { logicalGridColumn: 0 }, 120, [1800, 1600, 1000]],
  ['beside the edge of the table, which stays', [0, 1, 100, 200], {}, 1, [220, 1780, 2000]],
])('moves only the dragged line of a table, %s', (_, columnEdges, shown, from, widths) => {
  const { ops: [{ columnWidthsTwips }] } = drawLine(row, { tableId: '1', columnEdges, rows: [{ cells: [shown] }] }, from, 200)
  expect(columnWidthsTwips).toEqual(widths)
})

// From 15 by 20 twips, the line would reach 16, but its neighbour at 30 keeps it at 30 - 15 = 15.
it.each([
  [15, 20, false],
  [15, -20, false],
  [30, 20, true],
])('dragging a table\'s line changes it only if it has room there: from %i by %i', (from, twips, isMoved) => {
  expect(drawLine(row, { tableId: '1', columnEdges: [0, 15, 30, 200], rows: [] }, from, twips).ok).toBe(isMoved)
})
