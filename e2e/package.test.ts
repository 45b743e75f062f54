/*
 * Runs the gateway check as a child process and judges it by its exit code, where 0 lets an
 * installer be made and 1 refuses it.
 */
import { spawnSync } from 'node:child_process'
import { expect, it } from 'vitest'

/**
 * Both variables are set on each run, so values from the tester's own environment can't change the
 * result.
 */
const check = (gateway: string, documentServers = '') => spawnSync(process.execPath, ['scripts/check-gateway.js'], {
  env: { ...process.env, VITE_GATEWAY: gateway, VITE_DOCUMENT_SERVERS: documentServers },
}).status

// Plain http passes for the loopback address, but not for a host that merely begins with
// "localhost".
it.each([
  ['', 1],
  ['http://gateway.example', 1],
  ['http://localhost.example', 1],
  ['https://gateway.example ', 1],
  ['https://gateway.example/', 1],
  ['https://gateway.example', 0],
  ['http://127.0.0.1:8170', 0],
])('makes installers only for a gateway that is named and safe to reach: "%s" ends with code %i', (gateway, code) => {
  expect(check(gateway)).toBe(code)
})

it('makes no installer for a document server without "https://", with which the client wouldn\'t start', () => {
  expect(check('https://gateway.example', 'https://documents.example https://other.example:8443')).toBe(0)
  expect(check('https://gateway.example', 'https://documents.example other.example:8443')).toBe(1)
})
