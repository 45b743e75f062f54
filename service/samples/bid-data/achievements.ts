/*
 * Lists the sample achievements by kind of work, and derives the client of a project from its city
 * and name. The company data sample walks through the groups, enters one achievement for each work
 * and attaches some of the group's papers. The data folders sample later copies those achievements
 * for other companies and calls clientOf again with the other city.
 */
import type { Achievement, AchievementImages } from '@/contract/bid-data/achievements'
import type { SampleSource } from '../files'
import { tenderUnit } from '../tenders/units'

/**
 * The order of a group's papers matters, because the work at position index gets the first 1 +
 * index % length of them. With three papers the works get 1, 2, 3, 1 and so on, so the paper
 * listed first is on every work.
 */
type Paper = [list: keyof AchievementImages, source: SampleSource, name: string]

/** `performType` is the class of the building. */
type Work = [projName: string, performType: string, projContractAmtWan: number, year: number]

/** Kinds of work with the papers that prove them. */
export const achievements: { buildBidType: number, images: Paper[], works: Work[] }[] = [
  {
    buildBidType: 102,
    images: [
      ['projWinBidAnnImgList', 'awardLetter', '中标通知书'], ['projContractEntrustImgList', 'worksContract', '施工合同'],
      ['projAcceptAchieveImgList', 'acceptance', '竣工验收报告'],
    ],
    works: [
      ['溪源文化中心主体工程', '2', 18_620, 2023], ['滨江实验学校新建工程', '2', 9_460, 2023],
      ['城东安置房三期工程', '1', 26_380, 2022], ['东屿产业园标准厂房工程', '3', 12_750, 2022],
      ['白马路市政改造工程', '4', 4_280, 2024], ['人民医院外科楼扩建工程', '2', 15_900, 2021],
      ['金屿中央公园工程', '6', 3_120, 2024], ['北溪防洪堤加固工程', '5', 2_860, 2021],
      ['数据中心机电安装工程', '3', 5_470, 2023], ['政务服务中心装修工程', '2', 1_980, 2024],
      ['体育公园一期工程', '6', 6_340, 2020], ['老旧小区改造工程（鼓西片区）', '1', 2_240, 2025],
    ],
  },
  {
    buildBidType: 105, images: [['projDesignContractImgList', 'worksContract', '设计合同'], ['workPlanImgList', 'acceptance', '设计成果确认书']],
    works: [['滨海新区图书馆设计', '2', 286, 2022], ['高新区中学设计', '2', 342, 2023], ['历史街区保护设计', '2', 168, 2024]],
  },
  {
    buildBidType: 103, images: [['projEndCertifImgList', 'acceptance', '竣工证明']],
    works: [['望江花园二期监理', '1', 196, 2021], ['妇幼保健院监理', '2', 238, 2022], ['环城路改造监理', '4', 154, 2023]],
  },
  {
    buildBidType: 104, images: [['engSurveyContractImgList', 'worksContract', '勘察合同'], ['engSurveyPreviewImgList', 'acceptance', '勘察成果验收单']],
    works: [['临港仓储基地勘察', '3', 92, 2022], ['过江隧道初步勘察', '4', 318, 2023], ['科创园详细勘察', '3', 76, 2024]],
  },
]

/** The client for whom a project of this name is built in this city. */
export function clientOf(city: string, projName: string): Pick<Achievement, 'buildCompanyName' | 'buildCompanyLineName' | 'buildCompanyPhone'> {
  // City and name are joined here, so callers must pass the project name without the city in
  // front.
  const { ownerName, ownerLinkName, ownerLinkPhone } = tenderUnit(`${city}${projName}`)
  return { buildCompanyName: ownerName, buildCompanyLineName: ownerLinkName, buildCompanyPhone: ownerLinkPhone }
}
