/*
 * Clears old logs: cleanUpLog lists the folder, isRecentFile judges each entry by its name alone,
 * and deleteSpecificFile removes what fails. A listing or deletion that fails is logged, so one
 * stubborn file doesn't stop the others.
 */
import { access, readdir, unlink } from 'node:fs/promises'
import { join } from 'node:path'
import { logDir } from '../framework/paths'

const DAY = 24 * 60 * 60 * 1000
const DAYS_KEPT = 2

/** Deletes every log file without a date in its name, and those older than two days. */
export async function cleanUpLog(): Promise<void> {
  const directory = logDir()
  console.log('cleanUpLog', directory)
  let names: string[]
  try {
    names = await readdir(directory)
  } catch (error) {
    console.log('无法扫描目录: ', error)
    return
  }
  await Promise.all(names.map((name) => {
    console.log(name)
    return isRecentFile(name) ? undefined : deleteSpecificFile(directory, name)
  }))
}

export function isRecentFile(name: string, now = new Date()): boolean {
  const [, year, month, day] = /(\d{4})(\d{2})(\d{2})/.exec(name) ?? []
  if (!year) return false
  const age = now.getTime() - new Date(Number(year), Number(month) - 1, Number(day)).getTime()
  // The age counts from local midnight, and its fraction is cut off: at 18:00 on the 22nd, a file
  // of the 20th is 2.75 days old, counts as 2 and stays.
  return Math.trunc(age / DAY) <= DAYS_KEPT
}

async function deleteSpecificFile(directory: string, name: string): Promise<void> {
  const path = join(directory, name)
  try {
    await access(path)
  } catch {
    console.log(`${path} does not exist`)
    return
  }
  try {
    await unlink(path)
    console.log(`${path} was deleted`)
  } catch (error) {
    console.log(`${path} could not be deleted`, error)
  }
}
