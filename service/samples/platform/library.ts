/*
 * Fills the resource library by walking the tree in `roots`: each root and branch becomes a row in
 * `resourceTypes`, and each leaf goes to `addProduct`. The product row is stored first, and its
 * `prodId` then ties the downloadable resources to it. Nothing is random: the count of products
 * already stored picks the price, audience, cover, contributor and file format, so the same tree
 * in the same order gives the same choices. Moving an entry in the tree therefore changes those
 * choices for the products after it.
 */
import type { ResourceRoot } from '@/contract/platform/resources'
import { writeDocx } from '../../documents/docx'
import type { ProductRecord } from '../../platform/resources/records'
import type { SampleSource } from '../files'
import type { Samples } from '../samples'
import { daysAgo } from '../times'
import { sheet } from './landscape'
import { roots, type Branch, type Branches, type SampleProduct } from './library-content'

/**
 * Picked by `number % 4`, so the doubled first row leaves half of the products with neither energy
 * nor price. Product 7 gets the last row, 19.9.
 */
const prices: Pick<ProductRecord, 'priceType' | 'prodEnergy' | 'prodPrice'>[] = [
  { priceType: 1, prodEnergy: 0, prodPrice: 0 },
  { priceType: 1, prodEnergy: 0, prodPrice: 0 },
  { priceType: 3, prodEnergy: 60, prodPrice: 0 },
  { priceType: 4, prodEnergy: 0, prodPrice: 19.9 },
]

/** Three minutes each; the last one comes as a stream. */
const films: SampleSource[] = ['lesson1', 'lesson2', 'stream']
const FILM_LENGTH = 180

/**
 * Seven readers against five uses share no factor, so a pair comes back only after 35 products.
 */
const readers = ['投标专员', '项目经理', '造价人员', '资料员', '技术负责人', '施工员', '刚入行的新人']
const uses = ['可直接套用', '使用前请按项目情况调整', '配合招标文件一起看效果更好', '附有填写说明', '每年随新规范更新']

export function sampleLibrary(samples: Samples, pictures: number[]) {
  for (const [typeId, typeName, branches] of roots) {
    // A root row is stored without a `parentId`; `samplePersonal` finds the roots by that absence.
    samples.store.resourceTypes.put({ typeId, typeName, nodeLevel: 0 })
    grow(samples, typeId, typeId, 0, branches, pictures)
  }
}

/**
 * Both tuples begin with a name. The second element tells them apart: a list of entries for a
 * branch, the description text for a product.
 */
const isBranch = (entry: Branch | SampleProduct): entry is Branch => Array.isArray(entry[1])

function grow(samples: Samples, rootId: ResourceRoot, parentId: number, level: number, below: Branches, pictures: number[]) {
  below.forEach((entry: Branch | SampleProduct, index) => {
    // This `return` leaves the callback for one entry only, and its siblings are still visited.
    // `index` is the position in the parent's list, with branches counted too.
    if (!isBranch(entry)) return addProduct(samples, rootId, parentId, entry, index, pictures)
    const { typeId } = samples.store.resourceTypes.put({ typeId: samples.nextId(), parentId, typeName: entry[0], nodeLevel: level + 1 })
    grow(samples, rootId, typeId, level + 1, entry[1], pictures)
  })
}

function addProduct(samples: Samples, rootId: ResourceRoot, categoryId: number, [prodName, about, ...lessons]: SampleProduct, index: number, pictures: number[]) {
  const { store, nextId, file, files } = samples
  // Read before the `put` below, so the first product in an empty store is number 0.
  const number = store.products.size
  const createTime = daysAgo(samples, number + 2, 9 + (number % 8))
  const course = rootId === 1000
  // The second course of each category is made of articles, one topic has its text alone.
  const film = course && index !== 1
  // A product with text alone gets `prodType` 0, no preview and no resource row.
  const textOnly = rootId === 5000 && index === 5
  const audience = `适合${readers[number % readers.length]}阅读，${uses[number % uses.length]}。`
  const introduction = `<p>${about}。</p><p>${audience}</p>`
  // Ranges from 6 to 45, and the excerpt made for the document quotes the same number.
  const docPage = 6 + (number % 40)

  const { prodId } = store.products.put({
    prodId: nextId(), rootId, categoryId, prodName,
    prodTitle: course || rootId === 6000 ? about : '',
    prodType: textOnly ? 0 : film ? 2 : 1,
    tagName: index === 2 ? '精品' : '',
    ...prices[number % prices.length],
    prodPopularity: 60 + ((number * 211) % 3_900),
    cover: pictures[number % pictures.length],
    previews: course || textOnly ? [] : [files.add(Buffer.from(sheet(prodName, [about, audience])), '预览.svg').fileId],
    prodPreviewText: introduction,
    detailRich: course ? introduction : '',
    prodAnalyseName: rootId === 4000 ? ['市场规模', '价格走势', '企业经营'][index % 3] : '',
    contributorName: ['鹿禾学堂', '陈砚舟', '林知夏', '沈牧之', '筑业资料室'][number % 5],
    docPage,
    disclaimerFlag: index % 3 === 0,
    prodPublishTime: createTime, createTime,
    withdrawn: prodName === '屋面工程施工方案',
  })

  const addResource = (resName: string, fileId: number | undefined, richText = '') => store.resources.put({
    resId: nextId(), prodId, resName, fileId, richText, videoLength: film ? FILM_LENGTH : 0, resPopularity: 20 + (number % 50), createTime,
  })
  if (course) {
    // The numerals and `films` both hold three entries, so a course can have at most three
    // lessons. Film lessons carry a file and no text, article lessons the reverse.
    lessons.forEach((lesson, place) => addResource(`第${'一二三'[place]}讲 ${lesson}`, film ? file(films[place], lesson) : undefined,
      film ? '' : `<h3>${lesson}</h3><p>${about}。本讲围绕“${lesson}”展开。</p><p>读完后，请对照自己手上的项目做一次练习，并记录遇到的问题。</p>`))
  } else if (!textOnly) {
    addResource(prodName, documentOf(samples, number, prodName, [about, audience, `本文件为节选，全文共${docPage}页。`]))
  }
}

function documentOf({ files, file, pdf }: Samples, number: number, name: string, paragraphs: string[]): number {
  // The remainder by four chooses the format: product 7 gives 3 and a spreadsheet, 6 gives 2 and a
  // PDF, 4 and 5 a Word file. The spreadsheet takes no paragraphs.
  if (number % 4 === 3) return file('xlsx', name)
  return number % 4 === 2 ? pdf(name, name, paragraphs) : files.add(writeDocx([name, ...paragraphs]), `${name}.docx`).fileId
}
