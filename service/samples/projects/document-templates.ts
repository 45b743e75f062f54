/*
 * Stores the sample document templates: general ones, the main company's own and two of the
 * creator's. Each Word part is read once and stored once, and templates refer to it by file id, so
 * many templates share the same files. The text taken from the parts serves only for the PDF
 * previews of the general templates. Reading is asynchronous and is finished before the
 * transaction opens, because the work inside it is synchronous.
 */
import type { DocumentTemplate } from '../../documents/records'
import { readWord, type WordParts } from '../../documents/word/read'
import { textOf } from '../../documents/word/text'
import { readTemplate } from '../files'
import { mainCompany, mainMembers, sampleUser } from '../people'
import type { Samples } from '../samples'

/** Parts of a bid document by their titles, and the files that hold them. */
const titles = {
  '封面与目录': 'cover',
  '一、投标函': 'letter',
  '二、法定代表人身份证明': 'representative',
  '三、授权委托书': 'power-of-attorney',
  '四、投标保证金': 'bond',
  '五、项目管理机构': 'personnel',
  '六、类似项目业绩': 'achievements',
  '七、资格证明文件': 'certificates',
  '八、财务状况': 'finance',
  '资格审查资料': 'qualification',
  '施工组织设计': 'construction-plan',
  '监理大纲': 'supervision-plan',
  '勘察设计方案': 'survey-and-design',
}

/**
 * Every title here needs its file, since `addTemplates` looks parts up by title and expects to
 * find them.
 */
type DocumentPart = keyof typeof titles

/**
 * `as const` keeps the exact titles; as plain strings they could not be spread into a list of
 * `DocumentPart`.
 */
const common = ['封面与目录', '一、投标函', '二、法定代表人身份证明', '三、授权委托书', '四、投标保证金'] as const
const records = ['五、项目管理机构', '六、类似项目业绩', '七、资格证明文件', '八、财务状况'] as const

/** The first one is what every project begins with. */
const general: [name: string, parts: DocumentPart[]][] = [
  ['通用施工投标文件', [...common, '资格审查资料', '施工组织设计']],
  ['房屋建筑工程施工投标文件', [...common, ...records, '施工组织设计']],
  ['市政公用工程施工投标文件', [...common, ...records, '施工组织设计']],
  ['公路工程施工投标文件', [...common, ...records, '施工组织设计']],
  ['水利水电工程施工投标文件', [...common, ...records, '施工组织设计']],
  ['装饰装修工程投标文件', [...common, '五、项目管理机构', '六、类似项目业绩', '施工组织设计']],
  ['园林绿化工程投标文件', [...common, '五、项目管理机构', '六、类似项目业绩', '施工组织设计']],
  ['机电安装工程投标文件', [...common, ...records, '施工组织设计']],
  ['电力工程施工投标文件', [...common, ...records, '施工组织设计']],
  ['工程勘察设计投标文件', [...common, ...records, '勘察设计方案']],
  ['工程监理投标文件', [...common, ...records, '监理大纲']],
  ['小额工程简易投标文件', [...common]],
]

const companyOwn = [
  '集团标准技术标', '集团标准商务标', '房建项目技术标（2026版）', '市政道路技术标', '雨污分流改造技术标', '学校类项目技术标', '医院类项目技术标',
  '装配式建筑技术标', '绿色施工专项方案', '智慧工地专项方案', '城市更新项目技术标', '小型维修项目标书', '联合体投标文件',
]

export async function sampleDocumentTemplates(samples: Samples) {
  const parts = await Promise.all(Object.entries(titles).map(async ([title, name]) => {
    const content = readTemplate(name)
    return { title, content, text: outline(await readWord(content, title)) }
  }))
  // Files and template rows are added in one transaction. The map is built first, so each part has
  // its file id before a template asks for it.
  samples.transaction(() => addTemplates(samples, new Map(parts.map(({ title, content, text }) =>
    [title, { fileId: samples.files.add(content, `${title}.docx`).fileId, text }]))))
}

function addTemplates(samples: Samples, stored: ReadonlyMap<string, { fileId: number, text: string[] }>) {
  const { store, nextId, clock, pdf } = samples
  // `more` is spread last and so overrides the defaults, such as `ownerType` 1 and `bidDocTypeId`
  // 3. The age in days becomes a negative offset in milliseconds, which puts the creation time in
  // the past.
  const add = (tpltName: string, parts: readonly DocumentPart[], daysAgo: number, more: Partial<DocumentTemplate>) =>
    store.documentTemplates.put({
      tpltId: nextId(), docTpltSnsId: nextId(), bidDocTypeId: 3, ownerType: 1, tpltName, tpltDesc: '',
      files: parts.map(part => stored.get(part)!.fileId), createBy: '', createTime: clock.text(-daysAgo * 86_400_000), ...more,
    })

  for (const [name, parts] of general) {
    add(name, parts, 400, { bidDocTypeId: 1, tpltDesc: name, preview: pdf(name, name, parts.flatMap(part => stored.get(part)!.text)), createBy: '系统' })
  }
  const { entId } = mainCompany(samples)
  const uploaders = mainMembers(samples)
  companyOwn.forEach((name, index) => {
    // Needs at least eight main members. With 13 names, the first five members get a second
    // template.
    const { userId, realName } = uploaders[index % 8]
    // Each name is eight days newer than the one before, from 120 days down to 24 for the last.
    add(name, ['一、投标函', '施工组织设计'], 120 - index * 8, { ownerType: 2, entId, userId, createBy: realName })
  })
  const { userId, nickName } = sampleUser(samples, 'creator')
  // `ownerType` stays at its default of 1, as for the general templates; here `userId` and `entId`
  // show whose it is.
  add('个人常用投标函', ['一、投标函', '二、法定代表人身份证明'], 30, { userId, entId, createBy: nickName })
  add('技术标草稿', ['施工组织设计'], 12, { userId, entId, createBy: nickName })
}

/** The words of a template with a line for each row of its tables, and nothing for what only holds placeholders. */
function outline(parts: WordParts): string[] {
  // Where a cell other than the last ends, its paragraph end gives way to a wide space. A row of
  // three cells thus loses two breaks and reads as one line.
  const xml = parts.get('word/document.xml')!.toString().replace(/<\/w:p><\/w:tc>(?!<\/w:tr>)/g, '<w:t>　</w:t>')
  // Section marks such as `{{#x}}` vanish and a plain placeholder becomes a blank to fill in:
  // 日期：{{docTime}} turns into 日期：________. A line with nothing but blanks and spaces left is
  // dropped.
  return textOf(new Map([['word/document.xml', Buffer.from(xml)]]))
    .map(line => line.replace(/\{\{[#/]\w+\}\}/g, '').replace(/\{\{\w+\}\}/g, '________'))
    .filter(line => /[^_\s]/.test(line))
}
