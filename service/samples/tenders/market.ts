/*
 * Fills the store with trading centres and companies from fixed lists. A company's `place` is an
 * index into `cities`, so reordering that list moves companies to other cities and region codes.
 * `centreCode` forms the key under which a centre is stored, and sections and follows point at
 * centres through it. The enterprises come back in list order, which callers depend on:
 * `sampleTenders` cuts off the last four, and `sampleSections` lets the first three win most
 * often.
 */
import type { Samples } from '../samples'
import { cities } from './units'

/**
 * Region 350100 gives JY350100.
 */
export const centreCode = (regionCode: string) => `JY${regionCode}`

const pictures = ['avatar1', 'avatar2', 'avatar3', 'avatar4'] as const

export function sampleCentres({ store, file }: Samples) {
  cities.forEach(([regionCode, city], index) => store.centres.put({
    centerCode: centreCode(regionCode),
    centerName: `${city}阳光工程交易中心`,
    // One centre has no picture.
    picture: index === 4 ? undefined : file(pictures[index % pictures.length], '交易中心'),
    regionCode,
    centerDesc: index % 3 === 1 ? '' : `承担${city}房屋建筑、市政、交通、水利等工程的招标投标交易服务，全流程电子化开标评标。`,
    marketBodyNum: 1_860 + index * 437,
    baseFollow: 126 + index * 53,
  }))
}

/** Full name, short name, legal representative, city, capital in 万元. The first three win often. */
const companies: [string, string, string, number, number][] = [
  ['福建汀澜建设集团有限公司', '汀澜建设', '陈砚舟', 0, 36_800],
  ['厦门屿和市政工程有限公司', '屿和市政', '林知夏', 1, 12_000],
  ['浙江栖霞岭建工有限公司', '栖霞岭建工', '沈牧之', 3, 20_600],
  ['泉州刺桐里建筑工程有限公司', '刺桐里建筑', '蔡景明', 2, 8_600],
  ['温州雁屏交通工程有限公司', '雁屏交通', '叶南乔', 4, 6_000],
  ['江西青岚水利水电有限公司', '青岚水电', '熊子安', 5, 5_200],
  ['赣州章水园林有限公司', '章水园林', '钟予怀', 6, 3_600],
  ['深圳梧桐语装饰工程有限公司', '梧桐语装饰', '黄令仪', 7, 2_000],
  ['佛山岭陶机电安装有限公司', '岭陶机电', '梁仲谦', 8, 1_500],
  ['南京栖梧电力工程有限公司', '栖梧电力', '顾怀瑾', 9, 1_000],
  ['苏州平澜设计院有限公司', '平澜设计', '陆明漪', 10, 800],
  ['青岛礁石工程监理有限公司', '礁石监理', '孙海若', 11, 600],
  ['福州三坊里古建修缮有限公司', '三坊里古建', '郑思衡', 0, 500],
  ['厦门白鹭洲勘测有限公司', '白鹭洲勘测', '吴若汐', 1, 300],
  ['杭州听松钢结构有限公司', '听松钢构', '俞承平', 3, 200],
  ['温州瓯潮防水工程有限公司', '瓯潮防水', '金立衡', 4, 100],
  ['南昌洪崖消防工程有限公司', '洪崖消防', '万书宁', 5, 80],
  ['佛山禅石劳务有限公司', '禅石劳务', '何远帆', 8, 50],
  ['泉州洛阳桥测绘工作室', '洛阳桥测绘', '许闻舟', 2, 30],
  ['苏州枫隐造价咨询有限公司', '枫隐咨询', '钱令和', 10, 10],
  ['青岛栈桥标识工程部', '栈桥标识', '于沐阳', 11, 8],
  ['福州云汀产业投资有限公司', '云汀产投', '方以南', 0, 150_000],
  ['杭州澄湖水务建设有限公司', '澄湖水务', '程观澜', 3, 80_000],
  ['南京紫樾城市更新有限公司', '紫樾城更', '徐清越', 9, 60_000],
  ['深圳鹏湾水务建设有限公司', '鹏湾水务', '罗行简', 7, 90_000],
]

const types = ['有限责任公司', '股份有限公司', '国有独资公司']

/** The companies of the public register. The last four put projects out to tender. */
export function sampleEnterprises({ store, nextId }: Samples) {
  // The names of the last four are ones that `tenderUnit` also builds from city, brand and trade.
  // After a change to a brand or trade they would no longer match the owners named in sections.
  return companies.map(([companyName, subCompanyName, legalPerson, place, capiAmt], index) => {
    const [regionCode, city, areaCode, zipCode, brand] = cities[place]
    // Indexes 21 to 24, the last four, become state-owned; the others alternate between the first
    // two types. The credit code comes to 18 characters: index 0 gives 91350100MA2X7301K0.
    return store.marketEnterprises.put({
      entId: nextId(),
      companyName, subCompanyName, legalPerson, capiAmt, regionCode, zipCode,
      typeName: types[index > 20 ? 2 : index % 2],
      creditCode: `91${regionCode}MA2X${String(7_301 + index * 61)}K${index % 10}`,
      tel: `${areaCode}-8000${String(1_000 + index)}，138000002${String(10 + index)} ${legalPerson}`,
      address: `${city}市${brand}路${index * 8 + 6}号`,
    })
  })
}
