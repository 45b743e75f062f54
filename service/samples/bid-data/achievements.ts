import type { AchievementImages } from '@/contract/bid-data/achievements'
import type { SampleSource } from '../files'

type Paper = [list: keyof AchievementImages, source: SampleSource, name: string]

type Work = [projName: string, buildCompanyName: string, projContractAmtWan: number, year: number]

/** Kinds with the class of their works and the papers that prove them. */
export const achievements: { buildBidType: number, performType: string, images: Paper[], works: Work[] }[] = [
  {
    buildBidType: 102, performType: '2',
    images: [
      ['projWinBidAnnImgList', 'awardLetter', '中标通知书'], ['projContractEntrustImgList', 'worksContract', '施工合同'],
      ['projAcceptAchieveImgList', 'acceptance', '竣工验收报告'],
    ],
    works: [
      ['溪源文化中心主体工程', '福州云汀城建发展有限公司', 18_620, 2023], ['滨江实验学校新建工程', '南京紫樾教育投资有限公司', 9_460, 2023],
      ['城东安置房三期工程', '福州云汀城建发展有限公司', 26_380, 2022], ['东屿产业园标准厂房工程', '杭州澄湖产业投资有限公司', 12_750, 2022],
      ['白马河路市政改造工程', '福州云汀城建发展有限公司', 4_280, 2024], ['人民医院外科楼扩建工程', '闽东医疗建设投资有限公司', 15_900, 2021],
      ['金屿中央公园工程', '厦门朗润城市更新有限公司', 3_120, 2024], ['北溪防洪堤加固工程', '鹏湾水务建设有限公司', 2_860, 2021],
      ['数据中心机电安装工程', '杭州澄湖产业投资有限公司', 5_470, 2023], ['政务服务中心装修工程', '知行城市更新有限公司', 1_980, 2024],
      ['体育公园一期工程', '厦门朗润城市更新有限公司', 6_340, 2020], ['老旧小区改造工程（鼓西片区）', '福州云汀城建发展有限公司', 2_240, 2025],
    ],
  },
  {
    buildBidType: 105, performType: '2', images: [['projDesignContractImgList', 'worksContract', '设计合同'], ['workPlanImgList', 'acceptance', '设计成果确认书']],
    works: [['滨海新区图书馆设计', '滨海新区开发有限公司', 286, 2022], ['高新区中学设计', '南京紫樾教育投资有限公司', 342, 2023], ['历史街区保护设计', '知行城市更新有限公司', 168, 2024]],
  },
  {
    buildBidType: 103, performType: '1', images: [['projEndCertifImgList', 'acceptance', '竣工证明']],
    works: [['望江花园二期监理', '云汀置业有限公司', 196, 2021], ['妇幼保健院监理', '闽东医疗建设投资有限公司', 238, 2022], ['环城路改造监理', '朗润交通投资有限公司', 154, 2023]],
  },
  {
    buildBidType: 104, performType: '3', images: [['engSurveyContractImgList', 'worksContract', '勘察合同'], ['engSurveyPreviewImgList', 'acceptance', '勘察成果验收单']],
    works: [['临港仓储基地勘察', '临港物流发展有限公司', 92, 2022], ['过江隧道初步勘察', '朗润交通投资有限公司', 318, 2023], ['科创园详细勘察', '杭州澄湖产业投资有限公司', 76, 2024]],
  },
]
