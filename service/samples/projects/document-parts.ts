/** Parts of a bid document by their file's name. What stands in double braces is filled from the bidder's records. */
export const documentParts = {
  '一、投标函': [
    '投标函',
    '致：{{ownerName}}',
    '我方已仔细研究 {{projName}}（招标编号：{{projCode}}）招标文件的全部内容，愿意按招标文件的要求承担本项目，并对投标文件的真实性负责。',
    '我方承诺在投标有效期内不修改、不撤销投标文件；如我方中标，将在规定期限内签订合同并递交履约担保。',
    '投标人：{{enterpriseName}}（盖单位章）',
    '法定代表人或其委托代理人：{{principal}}（签字）',
    '日期：{{docTime}}',
  ],
  '二、法定代表人身份证明': [
    '法定代表人身份证明',
    '投标人：{{enterpriseName}}',
    '{{legalPerson}} 系 {{enterpriseName}} 的法定代表人。',
    '特此证明。',
    '投标人：{{enterpriseName}}（盖单位章）',
    '日期：{{docTime}}',
  ],
  '三、授权委托书': [
    '授权委托书',
    '本人 {{legalPerson}} 系 {{enterpriseName}} 的法定代表人，现委托 {{principal}} 为我方代理人，以我方名义签署、递交、撤回、修改 {{projName}} 投标文件并处理有关事宜，其法律后果由我方承担。',
    '代理人无转委托权。',
    '委托人：{{legalPerson}}（签字）',
    '日期：{{docTime}}',
  ],
  '四、投标保证金': ['投标保证金', '{{bidBond}}'],
  '五、项目管理机构': ['项目管理机构', '拟投入本项目的主要人员：', '{{personnel}}'],
  '六、类似项目业绩': ['近年完成的类似项目', '{{achievements}}'],
  '七、资格证明文件': ['资格证明文件', '{{certificates}}'],
  '八、财务状况': ['近年财务状况', '{{finance}}'],
  '资格审查资料': [
    '资格审查资料',
    '一、项目管理机构', '{{personnel}}',
    '二、类似项目业绩', '{{achievements}}',
    '三、资质与信誉', '{{certificates}}',
    '四、财务状况', '{{finance}}',
  ],
  '施工组织设计': [
    '施工组织设计',
    '一、编制依据',
    '{{projName}} 招标文件、施工图纸、工程量清单，以及国家和地方现行的规范、标准。',
    '二、施工部署',
    '项目部按“先地下、后地上，先主体、后装修”的顺序组织施工，划分流水段平行推进。',
    '三、质量与安全保证措施',
    '关键工序实行样板引路、三检合格后进入下道工序；施工现场封闭管理，责任到人。',
  ],
  '监理大纲': [
    '监理大纲',
    '一、监理工作范围和内容',
    '对 {{projName}} 施工阶段的质量、进度、投资和安全文明施工进行监督管理。',
    '二、监理工作措施',
    '实行旁站、巡视与平行检验相结合，重要部位留存影像资料。',
  ],
  '勘察设计方案': [
    '勘察设计方案',
    '一、项目理解',
    '结合 {{projName}} 的建设条件与使用需求，提出经济合理、便于实施的方案。',
    '二、进度与服务承诺',
    '按招标文件约定的节点提交成果，施工期间派驻设计代表。',
  ],
} satisfies Record<string, string[]>

/**
 * The union of the exact titles above. It works because `satisfies` checks that each value is a
 * list of strings without widening the keys; annotating the constant as a `Record<string,
 * string[]>` would turn this type into plain `string`. A title added above joins the type by
 * itself, and renaming one makes typed uses of the old title fail to compile. The type of the same
 * name in `document-templates.ts` comes from another table, which also has 封面与目录, so the two are
 * not interchangeable.
 */
export type DocumentPart = keyof typeof documentParts
