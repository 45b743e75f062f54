/*
 * Makes 24 export files with covers, previews and counts, and records downloads for some of them.
 * Everything that varies is taken from the loop's index by remainders, so the same month gives the
 * same set.
 */
import dayjs from 'dayjs'
import type { ExportFileType } from '@/contract/platform/exports'
import { writeDocx } from '../../documents/docx'
import { regionFullName } from '../../platform/reference/regions'
import type { SampleSource } from '../files'
import { sampleUser } from '../people'
import type { Samples } from '../samples'
import { sheet } from './landscape'

const provinces = ['350000', '330000', '360000']

const kinds: [ExportFileType, SampleSource | 'docx', string][] = [
  ['excel', 'xlsx', '招标项目清单'],
  ['word', 'docx', '招标项目月报'],
  ['txt', 'txt', '招标项目摘要'],
  ['zip', 'zip', '招标文件汇编'],
  ['ppt', 'pptx', '招标市场简报'],
]

/** Four files for each province in each of the last two months, half of them downloaded by the company's creator. */
export function sampleExports(samples: Samples, pictures: number[]) {
  const { store, clock, nextId, file, files } = samples
  const { userId } = sampleUser(samples, 'creator')
  // Remainders by 2 and by 3 meet in six pairs, each four times in 24 rounds. Index 7, for
  // example, gives the month before last, province 330000 and the txt kind.
  for (let index = 0; index < 24; index += 1) {
    // Going to the first of the month before subtracting avoids trouble with months of different
    // length.
    const month = dayjs(clock.now()).startOf('month').subtract(1 + (index % 2), 'month')
    const regionCode = provinces[index % provinces.length]
    const [type, source, title] = kinds[index % kinds.length]
    const resName = `${month.format('YYYY年M月')}${regionFullName(regionCode)}${title}`
    const summary = `汇总${regionFullName(regionCode)}${month.format('M月')}公开的招标项目，包含类别、控制价和开标时间。`
    // The Word file is written here with its own title and summary; the other kinds are copies of
    // a sample file under the new name.
    const { paidResId } = store.exportFiles.put({
      paidResId: nextId(), resName, regionCode, type,
      month: month.format('YYYY-MM-DD'),
      fileId: source === 'docx' ? files.add(writeDocx([resName, summary]), `${resName}.docx`).fileId : file(source, resName),
      cover: pictures[index % pictures.length],
      previews: [files.add(Buffer.from(sheet(resName, [summary])), '预览.svg').fileId],
      downloadCount: 12 + index * 17,
      snsId: '',
      optTime: month.add(1, 'month').add(index, 'hour').format('YYYY-MM-DD HH:mm:ss'),
      contributorName: '鹿禾数据',
      docPage: 4 + index,
      prodPreviewText: `<p>${summary}</p>`,
      disclaimerFlag: true,
      prodType: 1,
    })
    // Odd indexes are also those of the earlier month, so the downloaded files all belong to it.
    if (index % 2) store.downloads.put({ tokenHash: `sample-${index}`, userId, paidResId, end: 0, firstUse: clock.text() })
  }
}
