import type { Region } from '@/contract/platform/reference'
import { ids, text } from '../../engine/read'
import mainland from '../../samples/platform/regions.json'

interface Division {
  code: string
  name: string
  children?: Division[]
}

const divisions: Division[] = [...mainland, { code: '71', name: '台湾省' }, { code: '81', name: '香港特别行政区' }, { code: '82', name: '澳门特别行政区' }]

const regions = new Map<string, Region>()
const provinces = divisions.map(division => regionOf(division))

function regionOf({ code, name, children }: Division, above?: Region): Region {
  // The register calls the inner districts of a municipality "市辖区"; people call them by the city's name.
  const municipal = name === '市辖区' && above
  const region: Region = {
    regionCode: code.padEnd(6, '0'),
    regionName: municipal ? above.regionName : name,
    regionFullName: municipal ? above.regionFullName : `${above?.regionFullName ?? ''}${name}`,
  }
  if (children) region.subNodeList = children.map(child => regionOf(child, region))
  regions.set(region.regionCode, region)
  return region
}

/** Provinces with `depth` levels in all, themselves included. */
export function regionTree(depth: number, level = provinces): Region[] {
  return level.map(({ subNodeList, ...region }) =>
    subNodeList && depth > 1 ? { ...region, subNodeList: regionTree(depth - 1, subNodeList) } : region)
}

export function regionName(code: string | undefined): string {
  return regions.get(code ?? '')?.regionName ?? ''
}

export function regionFullName(code: string | undefined): string {
  return regions.get(code ?? '')?.regionFullName ?? ''
}

export function provinceOf(code: string): string {
  return `${code.slice(0, 2)}0000`
}

/**
 * What a list of chosen regions lets through. A province stands for all its cities only when none of them is
 * in the list, since pickers send the province along with a chosen city.
 */
export function regionFilter(chosen: unknown): (code: string | undefined) => boolean {
  const codes = ids(chosen)
  if (!codes.length) return () => true
  const prefixes = codes.map(prefixOf)
  const effective = prefixes.filter(prefix => !prefixes.some(other => other.length > prefix.length && other.startsWith(prefix)))
  return code => effective.some(prefix => text(code).startsWith(prefix))
}

/** The digits that all regions below share: "350000" → "35", "350200" → "3502". */
function prefixOf(code: string): string {
  return code.replace(/^(\d\d)0000$/, '$1').replace(/^(\d{4})00$/, '$1')
}
