/*
 * Hashes passwords with scrypt under a random salt, compares them in constant time, and checks the
 * form of new ones.
 */
import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto'
import { refuse } from '../engine/answers'
import { text } from '../engine/read'

/**
 * Not kept in the stored text, so other values here would make existing hashes fail to match.
 */
const COST = { N: 4096, r: 8, p: 1 }

export function hashPassword(password: string): string {
  const salt = randomBytes(16)
  return `${salt.toString('hex')}:${scryptSync(password, salt, 32, COST).toString('hex')}`
}

export function isPassword(password: string, stored: string | undefined): boolean {
  if (!stored) return false
  // Stored as 32 hex digits of salt, a colon and 64 of hash.
  const [salt, hash] = stored.split(':').map(part => Buffer.from(part, 'hex'))
  return timingSafeEqual(scryptSync(password, salt, 32, COST), hash)
}

export function checkedPassword(value: unknown): string {
  const password = text(value)
  return password.length >= 6 && password.length <= 20 ? password : refuse('密码长度须为6-20位')
}

/** A first password also mixes letters and digits. */
export function checkedFirstPassword(value: unknown): string {
  const password = checkedPassword(value)
  return /[a-z]/i.test(password) && /\d/.test(password) ? password : refuse('密码须同时包含字母和数字')
}
