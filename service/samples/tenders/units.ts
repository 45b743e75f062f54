/** City code, name, area code, postal code, and the name that its tender units and a road share. */
export const cities: [regionCode: string, name: string, areaCode: string, zipCode: string, brand: string][] = [
  ['350100', '福州', '0591', '350000', '云汀'], ['350200', '厦门', '0592', '361000', '鹭湾'], ['350500', '泉州', '0595', '362000', '桐湾'],
  ['330100', '杭州', '0571', '310000', '澄湖'], ['330300', '温州', '0577', '325000', '雁潮'], ['360100', '南昌', '0791', '330000', '澜章'],
  ['360700', '赣州', '0797', '341000', '虔江'], ['440300', '深圳', '0755', '518000', '鹏湾'], ['440600', '佛山', '0757', '528000', '禅湾'],
  ['320100', '南京', '025', '210000', '紫樾'], ['320500', '苏州', '0512', '215000', '枫澜'], ['370200', '青岛', '0532', '266000', '屿礁'],
]

/** Who puts such works out to tender; the first that fits. */
const trades: [works: RegExp, trade: string][] = [
  [/小学|中学|学校|学院|幼儿园|图书馆/, '教育投资'], [/医院|保健|卫生/, '医疗建设'], [/博物馆|文化|艺术|体育|会议|街区/, '文旅发展'],
  [/厂房|产业|园区|数据中心/, '产业投资'], [/变电站|配电|光伏|充电|路灯|照明/, '能源投资'], [/小区|更新|安置|保障/, '城市更新'],
  [/公园|绿|湿地|景观/, '园林建设'], [/公路|国道|县道|高速|快速路|隧道|桥|枢纽/, '交通投资'], [/水|河|堤|灌区/, '水务建设'],
]

const people = ['陈工', '林工', '王工', '黄工', '郑工', '许工', '何工', '吴工', '方工', '叶工', '蔡工']

export interface TenderUnit {
  ownerName: string
  ownerLinkName: string
  ownerLinkPhone: string
}

/** The unit that a project's name leads to, with who answers its telephone. */
export function tenderUnit(projName: string): TenderUnit {
  const place = cities.findIndex(([, name]) => projName.startsWith(name))
  const [, city, areaCode, , brand] = cities[Math.max(0, place)]
  const trade = trades.findIndex(([works]) => works.test(projName))
  const number = (place + 2) * 11 + trade
  return {
    ownerName: `${city}${brand}${trades[trade]?.[1] ?? '城建发展'}有限公司`,
    ownerLinkName: people[number % people.length],
    ownerLinkPhone: `${areaCode}-8000${2_000 + number * 7}`,
  }
}
