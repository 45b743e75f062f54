/*
 * Stores the texts the platform shows around its main work: help pages, suggested search words,
 * community groups and the client's version. The constants hold the wording, and sampleContent
 * writes it to the store, drawing fresh ids and sample pictures from the samples it is given.
 */
import { version } from '../../../package.json'
import type { SampleSource } from '../files'
import type { Samples } from '../samples'

/** [type, its picture, its questions with their answers as paragraphs] */
const help: [string, SampleSource, [string, ...string[]][]][] = [
  ['账号与登录', 'helpAccount', [
    ['忘记密码怎么办？', '在登录页点击“忘记密码”，输入注册手机号并完成短信验证，即可设置新密码。', '新密码生效后，其他设备上的登录会自动退出。'],
    ['如何更换绑定的手机号？', '打开“设置 - 个人主页”，点击“手机号”，先验证旧手机号，再填写新手机号。'],
    ['锁屏后无法解锁', '可以使用登录密码或短信验证码解锁。连续输错三次后需要先完成图形验证。'],
  ]],
  ['找项目', 'helpSearch', [
    ['招标项目库的数据多久更新一次？', '公告随交易中心的发布时间同步更新，开标前的变更公告会显示在项目详情的公告列表中。'],
    ['如何只看某个城市的项目？', '在“招标项目库”展开筛选项，选择“所在地区”，可同时选择多个城市。'],
    ['收标机器人如何工作？', '设置地区、类别、资质和关键词后，机器人会把符合条件的新公告汇总给您，并按您选择的时间推送。'],
    ['收藏的项目在哪里查看？', '点击桌面上的“我的收藏”，在“项目”中即可查看。'],
  ]],
  ['制作标书', 'helpDocuments', [
    ['从公告到投标文件需要哪些步骤？', '依次为项目分析、成本测算、投标决策、编辑标书、标书审核、标书递交和开标。', '每一步完成后，项目会出现在下一步执行人的“我的任务”中。'],
    ['如何使用标书模板？', '在编辑标书时点击“更换模板”，可使用通用模板，或自己和企业上传的自定义模板。企业项目的一键填充仅支持通用模板。'],
    ['多人可以同时编辑吗？', '标书由多份文档组成，同一份文档请勿多人同时编辑，否则后保存的一方需要重新打开。全部完成后点击“完成编辑标书”，即可整合成一份完整标书。'],
    ['整合的标书格式错乱', '请检查模板中是否混用了手动编号和自动编号，统一后重新整合即可。'],
    ['标书支持哪些文件格式？', '编辑和整合后的标书均为 DOCX 格式；附件支持 PDF、图片、表格和压缩包。'],
    ['如何把标书交给同事审核？', '点击“完成编辑标书”并确认后，标书会提交给标书审核环节的执行人。'],
  ]],
  ['企业与团队', 'helpTeam', [
    ['如何邀请同事加入企业？', '管理员在“企业中心”点击“邀请加入”，将邀请链接发给同事，或点击“添加成员”按手机号添加。'],
    ['企业认证需要多长时间？', '资料齐全的情况下，一般在1-7个工作日内完成审核，结果会通过系统消息通知。'],
    ['成员离职后，他负责的项目怎么办？', '将成员移出团队时，系统会列出其负责的项目、小组和部门，请选择接收方后再移出。'],
  ]],
  ['发票与费用', 'helpBills', []],
]

/**
 * Order counts here: the first two words are the ones tagged as hot.
 */
const searchWords = ['市政道路', '学校扩建', '老旧小区改造', '污水处理', '园林绿化', '装配式', '全过程咨询', '景观提升', '设备采购', '水利枢纽']
const robotWords = [
  '施工总承包', '市政工程', '道路改造', '雨污分流', '桥梁', '幕墙', '装饰装修', '消防改造', '智能化', '照明工程',
  '边坡治理', '河道整治', '厂房', '宿舍楼', '医院', '学校', '养护', '勘察设计', '监理', 'EPC',
]

/**
 * `pictures` needs at least two entries, one for each community.
 */
export function sampleContent({ store, nextId, file }: Samples, pictures: number[]) {
  for (const [typeName, picture, questions] of help) {
    // The type is stored first because its questions refer to its typeId. A type with an empty
    // list, such as the last one, is stored without questions.
    const { typeId } = store.helpTypes.put({ typeId: nextId(), typeName, typeImg: file(picture) })
    // The first string is the question and the rest are its answer, one paragraph each: two
    // strings become <p>…</p><p>…</p>. Empty strings are left out.
    for (const [questionName, ...answer] of questions)
      store.helpQuestions.put({ questionId: nextId(), typeId, questionName, questionAnswer: answer.filter(Boolean).map(text => `<p>${text}</p>`).join('') })
  }

  searchWords.forEach((searchWord, index) =>
    store.hotWords.put({ wordId: nextId(), wordType: 6, searchWord, questionTag: index < 2 ? 'hot' : '' }))
  // These words differ from the ones above by wordType, 3 instead of 6, and none of them is
  // tagged.
  for (const searchWord of robotWords) store.hotWords.put({ wordId: nextId(), wordType: 3, searchWord, questionTag: '' })

  // Both groups show the same code picture, but naming the copy after the group gives each its own
  // file id. The first group is the main one.
  for (const [index, associationName] of ['鹿禾投标交流群', '鹿禾造价学习群'].entries()) {
    store.communities.put({
      communityId: nextId(), associationName, associationImage: pictures[index], associationQrcode: file('groupCode', associationName), isMain: index ? 0 : 1,
    })
  }
  // The version comes from package.json, so the stored one matches the package without being kept
  // up by hand.
  store.clientVersions.put({
    vsCode: version,
    vsDesc: '<p>1. 收标机器人支持按企业资质匹配</p><p>2. 标书整合速度提升</p><p>3. 修复若干问题，使用更稳定</p>',
    forced: false,
  })
}
