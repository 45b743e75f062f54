/*
 * Checks folderOf with both kinds of separator, at the top of a drive and for a bare name.
 */
import { expect, it } from 'vitest'
import { folderOf } from './folder-of'

it.each([
  ['C:\\Users\\x\\Downloads\\a.pdf', 'C:\\Users\\x\\Downloads'],
  ['/home/x/Downloads/a.pdf', '/home/x/Downloads'],
  ['D:\\a.pdf', 'D:\\'],
  ['/a.pdf', '/'],
  ['a.pdf', ''],
])('finds the folder of %s: %s', (path, folder) => expect(folderOf(path)).toBe(folder))
