import type { DictNode } from '@/contract/platform/reference'
import type { QualificationLevel, Specialty } from '@/contract/tenders/dictionaries'
import { dictionary, dictionaryName } from '../platform/reference/dictionaries'

/*
 * What lies below the leaves of the two qualification dictionaries: the levels that a company is granted, and
 * the specialties that a person's certificate names.
 */

interface CompanyLevel extends QualificationLevel {
  /** Its place in the dictionary "buildCpnyQualifType". */
  path: string
}

const grades: [categories: string, names: string[]][] = [
  ['/1/', ['特级', '一级', '二级', '三级']],
  ['/2/', ['一级', '二级', '三级']],
  ['/3/', ['甲级', '乙级', '丙级']],
  ['/4/', ['甲级', '乙级']],
  ['/5/', ['甲级', '乙级']],
]

const levels = leaves(dictionary('buildCpnyQualifType')).flatMap(({ nodeVal, nodeValPath, showName }): CompanyLevel[] => {
  const [, names] = grades.find(([categories]) => nodeValPath.startsWith(categories)) ?? ['', ['不分等级']]
  return names.map((grade, index) => ({
    infCode: `${nodeVal}0${index + 1}`, ctflevelName: `${showName}${grade}`, showName: grade, path: nodeValPath,
  }))
})

const levelsByCode = new Map(levels.map(level => [level.infCode, level]))

/** Levels of a category and of all below it. */
export function levelsBelow(path: string): QualificationLevel[] {
  return levels.filter(level => path && level.path.startsWith(path)).map(({ path: _, ...level }) => level)
}

export function isLevelBelow(infCode: string, path: string): boolean {
  return levelsByCode.get(infCode)?.path.startsWith(path) ?? false
}

/** Whether a company with the one level may bid where the other is asked for: each includes those below it. */
export function suffices(held: string, asked: string): boolean {
  const category = levelsByCode.get(held)?.path
  return category !== undefined && category === levelsByCode.get(asked)?.path && held <= asked
}

export function levelName(infCode: string): string {
  return levelsByCode.get(infCode)?.ctflevelName ?? ''
}

/** The kind of qualification, such as 施工总承包, that the level belongs to. */
export function levelKind(infCode: string): string {
  const [, kind] = levelsByCode.get(infCode)?.path.split('/') ?? []
  return dictionaryName('buildCpnyQualifType', kind)
}

/** A specialty has one code, whichever certificate names it. */
const specialties: [infCode: string, infName: string, certificates: string[]][] = [
  ['4281', '建筑工程', ['429', '430']],
  ['4282', '市政公用工程', ['429', '430', '432']],
  ['4283', '公路工程', ['429', '430']],
  ['4284', '水利水电工程', ['429', '430']],
  ['4285', '机电工程', ['429', '430']],
  ['4286', '土木建筑工程', ['431']],
  ['4287', '安装工程', ['431']],
  ['4288', '房屋建筑工程', ['432']],
  ['4289', '建筑设计', ['433']],
  ['4290', '结构设计', ['434']],
]

/** Specialties of a certificate type, or of all types below it. */
export function specialtiesBelow(path: string): Specialty[] {
  return specialties
    .filter(([, , certificates]) => path && certificates.some(certificate => `/428/${certificate}/`.startsWith(path)))
    .map(([infCode, infName]) => ({ infCode, infName }))
}

export const allSpecialties = specialties.map(([infCode, specialtyName]) => ({ infCode, specialtyName }))

const specialtyNames = new Map(specialties.map(([infCode, infName]) => [infCode, infName]))

export function specialtyName(infCode: string): string {
  return specialtyNames.get(infCode) ?? ''
}

function leaves(node: DictNode | undefined): DictNode[] {
  if (!node) return []
  return node.subNodeList ? node.subNodeList.flatMap(leaves) : [node]
}
