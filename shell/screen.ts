/*
 * Asks the browser's extension for the displays and keeps them in the shape that `screen` hands
 * out. Until `readDisplays` has finished, the list is empty and the primary display undefined, so
 * it must run before a window is placed.
 */
import type { Session } from './browser/cdp'

interface Area { x: number, y: number, width: number, height: number }

interface Display {
  bounds: Area
  workArea: Area
}

interface Told {
  isPrimary: boolean
  bounds: { left: number, top: number, width: number, height: number }
  workArea: { left: number, top: number, width: number, height: number }
}

let displays: Display[] = []

export const screen = {
  getAllDisplays: () => displays,
  getPrimaryDisplay: () => displays[0],
  /** The host isn't told when displays change. */
  on: () => undefined,
}

/** Read once at the start; the primary display comes first. */
export async function readDisplays(extension: Session): Promise<void> {
  const told = await extension.evaluate<Told[]>('chrome.system.display.getInfo()')
  // With a secondary `a` and a primary `b` this is 1 - 0 = 1, which puts `b` first, where
  // `getPrimaryDisplay` looks.
  displays = told.sort((a, b) => Number(b.isPrimary) - Number(a.isPrimary))
    .map(({ bounds, workArea }) => ({ bounds: area(bounds), workArea: area(workArea) }))
}

const area = ({ left, top, width, height }: Told['bounds']): Area => ({ x: left, y: top, width, height })
