/*
 * Feeds typed and pasted numbers to the three readers and compares what they make of them.
 */
import { expect, it } from 'vitest'
import { readAccount, readCode, readPhone } from './written'

// Each row holds a reader and then its pairs of typed text and expected result. The rounded
// account number comes back unchanged, because its point, E and plus sign aren't digits.
it.each<[read: (text: string) => string, ...cases: [text: string, read: string][]]>([
  [readPhone,
    ['+86 138 0000 0001', '13800000001'], ['0086-138-0000-0001', '13800000001'], ['\u202D13800000001\u202C ', '13800000001'], ['１３８0000–0001', '13800000001'],
    ['+86 0551-6500 0618', '0551-65000618'], ['400-800-1234', '400-800-1234'], ['138000000012', '138000000012'], ['138-0000-0001 转 2', '138-0000-0001转2']],
  [readCode, ['9134 0100 MA2T XYRU 8K', '91340100MA2TXYRU8K'], ['３４0104-19900307-123X', '34010419900307123X']],
  [readAccount, ['6222 0213-0200 １２３４ 567', '6222021302001234567'], ['账号622', '622'], ['6.22202E+18', '6.22202E+18']],
])('%o', (read, ...cases) => {
  expect(cases.map(([text]) => read(text))).toEqual(cases.map(([, read]) => read))
})
