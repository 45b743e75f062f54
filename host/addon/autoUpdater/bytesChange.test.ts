/*
 * Checks sizes around the step to the next unit, which comes at a tenth of it: 100 bytes stay
 * bytes, 200 become 0.20KB.
 */
import { expect, it } from 'vitest'
import { bytesChange } from './bytesChange'

it.each([
  [0, '0B'], [100, '100B'], [200, '0.20KB'], [1023, '1KB'], [102_400, '100KB'], [110_000, '0.10MB'], [28_835_840, '27.50MB'], [1024 ** 3, '1GB'],
])('writes %i bytes as %s', (bytes, text) => expect(bytesChange(bytes)).toBe(text))
