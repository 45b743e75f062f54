import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto'
import { refuse } from '../engine/answers'

const COST = { N: 4096, r: 8, p: 1 }

export function hashPassword(password: string): string {
  const salt = randomBytes(16)
  return `${salt.toString('hex')}:${scryptSync(password, salt, 32, COST).toString('hex')}`
}

export function isPassword(password: string, stored: string | undefined): boolean {
  if (!stored) return false
  const [salt, hash] = stored.split(':').map(part => Buffer.from(part, 'hex'))
  return timingSafeEqual(scryptSync(password, salt, 32, COST), hash)
}

/** 6 to 20 characters with at least one letter and one digit. */
export function checkedPassword(password: string): string {
  const fits = password.length >= 6 && password.length <= 20 && /[a-z]/i.test(password) && /\d/.test(password)
  return fits ? password : refuse('密码须为6-20位，且至少包含一个字母和一个数字')
}
