import type { ResourceRoot } from '@/contract/platform/resources'
import type { ProductRecord } from '../../platform/resources/records'
import type { SampleSource } from '../files'
import type { Samples } from '../samples'
import { daysAgo } from '../times'

/** A category's name with its products, or with the categories below it. */
type Branch = [string, string[] | Branch[]]

const roots: [ResourceRoot, string, Branch[] | string[]][] = [
  [1000, '建筑课程', [
    ['招投标实务', ['读懂招标文件', '投标文件编制要点', '电子标书制作与上传', '技术标得分技巧', '商务标常见废标点', '开标现场流程', '异议与投诉处理', '联合体投标实务']],
    ['造价与计量', ['工程量清单入门', '综合单价组成分析', '投标报价策略', '变更与签证计价', '过程结算实务', '钢筋算量基础', '材料调差方法', '合同价款调整']],
    ['工程管理', ['施工组织设计编制', '进度计划与网络图', '现场安全管理', '质量通病防治', '项目成本控制', '资料归档规范', '劳务实名制管理', '竣工验收准备']],
  ]],
  [2000, '建筑文库', [
    ['施工方案', [
      ['房屋建筑', ['高层住宅施工组织设计', '地下室防水施工方案', '外墙保温施工方案', '二次结构砌筑方案', '屋面工程施工方案', '模板工程专项方案', '脚手架搭设方案', '冬期施工措施']],
      ['市政工程', ['市政道路施工组织设计', '雨污水管道施工方案', '沥青路面摊铺方案', '交通导改方案', '顶管施工专项方案', '桥梁桩基施工方案', '路灯照明施工方案']],
      ['安全专项', ['深基坑支护专项方案', '塔吊安拆专项方案', '临时用电专项方案', '高处作业防护方案', '应急救援预案', '有限空间作业方案', '扬尘治理方案']],
    ]],
    ['投标范本', [
      ['技术标', ['房建工程技术标范本', '市政工程技术标范本', '装饰工程技术标范本', '园林工程技术标范本', '机电安装技术标范本', '质量保证措施汇编', '工期保证措施汇编', '文明施工措施汇编']],
      ['商务标', ['投标函及附录范本', '授权委托书范本', '联合体协议书范本', '已标价清单样表', '项目管理机构表', '企业业绩一览表', '投标承诺书范本', '资格审查资料样表']],
    ]],
    ['合同与表格', ['施工合同示范条款', '专业分包合同范本', '劳务分包合同范本', '材料采购合同范本', '工程签证单', '隐蔽工程验收记录', '施工日志样表']],
  ]],
  [3000, '职业考证', [
    ['建造师', ['一级建造师考试大纲梳理', '二级建造师案例题集']],
    ['造价工程师', ['造价工程师计量要点', '造价案例分析精讲']],
    ['监理工程师', ['监理工程师目标控制笔记', '监理合同管理题集']],
  ]],
  [4000, '行业报告', [
    ['季度报告', ['福建省招投标市场季度报告', '市政工程投资趋势报告', '建筑材料价格走势报告']],
    ['年度报告', ['装配式建筑发展报告', '中小施工企业经营报告', '工程总承包市场报告']],
  ]],
  [5000, '行业专题', ['评定分离专题', '电子保函专题', '智慧工地专题', '绿色建筑专题', '老旧小区改造专题', '农民工工资支付专题']],
  [6000, '知识课堂', [
    ['投标技巧', ['如何在三天内完成一份标书', '评标专家最看重的五件事']],
    ['合同管理', ['签合同前必须确认的条款', '索赔资料应该怎样留存']],
    ['现场管理', ['新手项目经理的第一周', '雨季施工的准备清单']],
  ]],
]

const prices: Pick<ProductRecord, 'priceType' | 'prodEnergy' | 'prodPrice'>[] = [
  { priceType: 1, prodEnergy: 0, prodPrice: 0 },
  { priceType: 1, prodEnergy: 0, prodPrice: 0 },
  { priceType: 3, prodEnergy: 60, prodPrice: 0 },
  { priceType: 4, prodEnergy: 0, prodPrice: 19.9 },
]

const documents: SampleSource[] = ['docx', 'docx', 'pdf', 'xlsx']

const lessons = ['基本概念与常用术语', '操作步骤与注意事项', '案例讲解与常见问题']

export function sampleLibrary(samples: Samples, pictures: number[]) {
  for (const [typeId, typeName, branches] of roots) {
    samples.store.resourceTypes.put({ typeId, typeName, nodeLevel: 0 })
    grow(samples, typeId, typeId, 0, branches, pictures)
  }
}

function grow(samples: Samples, rootId: ResourceRoot, parentId: number, level: number, below: Branch[] | string[], pictures: number[]) {
  below.forEach((entry, index) => {
    if (typeof entry === 'string') return addProduct(samples, rootId, parentId, entry, index, pictures)
    const { typeId } = samples.store.resourceTypes.put({ typeId: samples.nextId(), parentId, typeName: entry[0], nodeLevel: level + 1 })
    grow(samples, rootId, typeId, level + 1, entry[1], pictures)
  })
}

function addProduct(samples: Samples, rootId: ResourceRoot, categoryId: number, prodName: string, index: number, pictures: number[]) {
  const { store, nextId, file } = samples
  const number = store.products.size
  const createTime = daysAgo(samples, number + 2, 9 + (number % 8))
  const course = rootId === 1000
  // The second course of each category is made of articles, the last topic has its text alone.
  const film = course && index !== 1
  const textOnly = rootId === 5000 && index === 5
  const introduction = `<p>《${prodName}》由一线工程人员整理，结合近年项目经验编写，可直接用于实际工作。</p><p>内容包含编制说明、主要步骤和注意事项，使用前请按项目情况调整。</p>`

  const { prodId } = store.products.put({
    prodId: nextId(), rootId, categoryId, prodName,
    prodTitle: course || rootId === 6000 ? '讲透重点，边学边用' : '',
    prodType: textOnly ? 0 : film ? 2 : 1,
    tagName: index === 2 ? '精品' : '',
    ...prices[number % prices.length],
    prodPopularity: 60 + ((number * 211) % 3_900),
    cover: pictures[number % pictures.length],
    previews: course || textOnly ? [] : [file('scan', '预览')],
    prodPreviewText: introduction,
    detailRich: course ? introduction : '',
    prodAnalyseName: rootId === 4000 ? ['市场规模', '价格走势', '企业经营'][index % 3] : '',
    contributorName: ['鹿禾学堂', '陈砚舟', '林知夏'][number % 3],
    docPage: 6 + (number % 40),
    disclaimerFlag: index % 3 === 0,
    prodPublishTime: createTime, createTime,
    withdrawn: prodName === '屋面工程施工方案',
  })

  const addResource = (resName: string, fileId: number | undefined, richText = '') => store.resources.put({
    resId: nextId(), prodId, resName, fileId, richText, videoLength: film ? 6 : 0, resPopularity: 20 + (number % 50), createTime,
  })
  if (course) {
    lessons.forEach((lesson, place) => addResource(`第${'一二三'[place]}讲 ${lesson}`, film ? file('video', '课程视频') : undefined,
      film ? '' : `<h3>${lesson}</h3>${introduction}<p>学习本章后，请对照自己手上的项目做一次练习，并记录遇到的问题。</p>`))
  } else if (!textOnly) {
    addResource(prodName, file(documents[number % documents.length], prodName))
  }
}
