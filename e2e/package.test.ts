import { spawnSync } from 'node:child_process'
import { expect, it } from 'vitest'

it.each([
  ['', 1],
  ['http://gateway.example', 1],
  ['http://localhost.example', 1],
  ['https://gateway.example ', 1],
  ['https://gateway.example/', 1],
  ['https://gateway.example', 0],
  ['http://127.0.0.1:8170', 0],
])('makes installers only for a gateway that is named and safe to reach: "%s" ends with code %i', (gateway, code) => {
  const { status } = spawnSync(process.execPath, ['scripts/check-gateway.js'], { env: { ...process.env, VITE_GATEWAY: gateway } })
  expect(status).toBe(code)
})
