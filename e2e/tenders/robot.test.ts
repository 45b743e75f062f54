/*
 * Walks through the robot that collects tenders: its rule, its push times, starting and pausing,
 * and the binding of an e-mail address. The order of the tests matters: the first works as the
 * estimator, the second signs in as the creator, and the rest continue as the creator with the
 * stored robot as it was left. Results are checked on the page and, through storedRule, directly
 * in the service's store. Forced failures of single requests show what the page keeps and what it
 * admits not to know.
 */
import { expect, it } from 'vitest'
import { sampleUser, type SampleAccount } from '@/service/samples/people'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openClient } from '../support/client'
import { go, signIn } from '../support/sign-in'

const READ = '/lh-bidctr/uws/ent_bsi/ent_proj_subscribe_cfg/do_cfg_get'
const REGIONS = '/lh-comp/uws/geomap/region_tree_inf/do_subnode_tree_list_get'
const CLASSES = '/lh-comp/pws/dict/dict_tree_data_inf/do_node_tree_map_get'
const SAVE = '/lh-bidctr/uws/ent_bsi/ent_proj_subscribe_cfg/do_cfg_edit'
const BIND = '/lh-usrctr/uws/usrctr/acc_inf/bind_email'
const LEVELS = '/lh-bidctr/pws/dict/query/cpny_qualifctf_list'

const client = await forFile(openClient({ as: 'estimator' }))
const { page, server: { service } } = client

const button = (name: string) => page.getByRole('button', { name, exact: true })
const toast = (text: string) => page.locator('.el-message').filter({ hasText: text }).first().waitFor()
/**
 * Dialogs can lie on top of each other, as when an address is bound from the push settings. The
 * last visible one is taken, and it is looked up anew on each use.
 */
const dialog = page.getByRole('dialog').filter({ visible: true }).last()
const inDialog = (name: string) => dialog.getByRole('button', { name, exact: true })
/**
 * The match must be exact, or 6:00 would also find 16:00.
 */
const time = (name: string) => dialog.getByRole('checkbox', { name, exact: true })
const cards = page.locator('.bid-card')
const storedRule = (who: SampleAccount) => service.store.robots.get(sampleUser(service, who).userId)?.rule

/** Each refusal leaves what was entered, and says nothing of success. */
async function refuseTwice(path: typeof SAVE | typeof BIND, save: string, entered: () => Promise<unknown>) {
  const success = page.getByText(/(设置|保存)成功/)
  // An earlier success may still be on show.
  await success.waitFor({ state: 'detached' })
  // Taken while the dialog holds unsaved input, and compared again after each refusal.
  const before = await entered()
  for (const code of [1001, 2001]) {
    await answerNext(client, path, { code, message: '稍后再试' })
    // Created before the click, so that a quick answer is not missed.
    const answered = page.waitForResponse(`**${path}`)
    await inDialog(save).click()
    await answered
    // The button stays busy until the page has dealt with the answer. Checking earlier could miss
    // a field that is emptied, or a success that is announced, a moment later.
    await expect.poll(() => inDialog(save).getAttribute('aria-busy')).toBe(null)
    expect(await entered()).toEqual(before)
    expect(await success.count()).toBe(0)
  }
}

it('lets the user set the robot\'s rule and push times and start it, and lists what it has collected', async () => {
  await go(page, '/national-bid/collect-robot')
  await page.getByText('空闲状态').waitFor()
  await page.getByRole('tab', { name: '近七天' }).click()
  await page.getByText('暂无数据').waitFor()
  // There is nothing to start until a rule has been saved. The text above has to be there first,
  // as count() does not wait.
  expect(await button('开始收标').count()).toBe(0)

  // The dialog's first read fails, so the fields can be filled in only after "重试".
  await answerNext(client, READ, { code: 1001 })
  await button('立即配置').click()
  await inDialog('重试').click()
  await dialog.getByPlaceholder('请输入方案名称').fill('道路')
  const keyword = dialog.getByPlaceholder('请输入关键词')
  // The second 道路 is refused as a duplicate, which leaves 河道 and 道路.
  for (const word of ['河道', '道路', '道路']) {
    await keyword.fill(word)
    // The dialog has two buttons of this name: the first adds a qualification, the last a keyword.
    await inDialog('添加').last().click()
  }
  await toast('关键词重复')
  // After the first click 道路 may move to where 河道 was. The second click must not delete it, and
  // the stored list below is indeed just 道路.
  await inDialog('删除河道').dblclick()
  // One character over the limit: of 51 only 50 are kept.
  await keyword.fill('桥'.repeat(51))
  expect(await keyword.inputValue()).toHaveLength(50)
  // A keyword that was typed but not added blocks saving, so that it is not lost unnoticed.
  // Emptying the field removes the message.
  await inDialog('保存').click()
  await dialog.getByText('请点击「添加」加入该关键词，或清空输入框').waitFor()
  await keyword.fill('')
  await expect.poll(() => dialog.getByText('请点击「添加」加入该关键词，或清空输入框').count()).toBe(0)
  for (const name of ['标题', '精确', '招标公告']) await inDialog(name).click()
  await refuseTwice(SAVE, '保存', () => dialog.getByPlaceholder('请输入方案名称').inputValue())
  await inDialog('保存').click()
  await dialog.waitFor({ state: 'hidden' })

  await button('推送设置').click()
  await time('12:00').click()
  await time('6:00').click()
  await dialog.locator('.el-switch').first().click()
  // What was entered here is the set of ticked boxes and switches, read by their text.
  await refuseTwice(SAVE, '确定', () => dialog.locator('button[aria-checked=true]').allTextContents())
  await inDialog('确定').click()
  await toast('设置成功')
  await button('开始收标').click()
  await page.getByText('运行状态').waitFor()
  // The times are expected as 12:00 before 6:00, the order of the clicks and not of the clock. An
  // ifStop of 2 stands for a running robot, and pausing sets it to 1. Fields that are not named
  // here are not compared.
  expect(storedRule('estimator')).toMatchObject({
    cfgName: '道路', projKeywordsList: ['道路'], searchScope: 2, ifLike: 2, bidFlowStepStatus: [1], ifStop: 2, pushTimeList: ['12:00', '6:00'], phonePushFlag: 1,
  })

  await cards.first().waitFor()
  for (const name of await cards.getByRole('heading').allTextContents()) expect(name).toContain('道路')

  const unread = async () => Number(await page.locator('dl div', { hasText: '未读标讯' }).locator('dd').textContent())
  // The figure comes with a later answer, so the count before reading is taken only once it is
  // above zero.
  await expect.poll(unread).toBeGreaterThan(0)
  const before = await unread()
  const read = page.waitForResponse('**/do_proj_sec_detail_for_pc')
  await cards.first().getByRole('heading').click()
  // The section counts as read through this request. Going back before it is answered could show
  // the old number.
  await read
  await go(page, '/national-bid/collect-robot')
  await expect.poll(unread).toBe(before - 1)
})

it('shows whoever signs in next their own robot, not that of the user before', async () => {
  // Prepared now but stored only after the page has loaded the robot, so that the page then works
  // with an outdated rule.
  const rule = { ...storedRule('creator')!, cfgName: '在另一台电脑上改过' }
  const release = await holdNext(client, READ)
  await go(page, '/desktop')
  await page.getByTitle('个人设置').click()
  await button('退出登录').click()
  await button('确定').click()
  await signIn(page, 'creator', '/national-bid/collect-robot')
  // The estimator's robot was left running. If it were still remembered, 暂停收标 would be on show
  // while the creator's own answer is held back.
  await page.getByText('您的机器人当前处于：-').waitFor()
  expect(await button('暂停收标').count()).toBe(0)
  const place = () => button('立即配置').boundingBox()
  const before = await place()
  await release()
  await button('暂停收标').waitFor()
  // Whoever aims at 立即配置 must not hit 暂停收标, which has just come.
  expect(await place()).toEqual(before)
  service.transaction(() => service.store.robots.patch(sampleUser(service, 'creator').userId, { rule }))
  // Each press lasts 200 ms, so the second click comes when the button may already have turned
  // into 开始收标. It must not start the robot again.
  await button('暂停收标').dblclick({ delay: 200 })
  await button('开始收标').waitFor()
  // The new name must survive. Pausing may change ifStop, but must not write back the rule that
  // the page had loaded earlier.
  expect(storedRule('creator')).toEqual({ ...rule, ifStop: 1 })
})

it('binds an e-mail address that a code has proved', async () => {
  const address = dialog.getByPlaceholder('请输入邮箱号码')
  await button('推送设置').click()
  // Ticked before the address is bound, and checked at the end: binding must not throw away
  // unsaved push times.
  await time('21:00').click()
  // The last switch stays disabled until there is an address to send to.
  expect(await dialog.getByRole('switch').last().isDisabled()).toBe(true)
  await inDialog('立即绑定').click()
  await inDialog('获取验证码').click()
  await dialog.getByText('请输入邮箱', { exact: true }).waitFor()
  await address.fill('bids@')
  await dialog.getByText('请输入正确的邮箱').waitFor()
  // The space at the end is accepted but not kept. The code requested here is used below with the
  // address typed without it.
  await address.fill('bids@example.com ')
  await inDialog('保存').click()
  await toast('请先获取验证码')
  await inDialog('获取验证码').click()
  // While the wait for another code runs, the button's name is just a number.
  const countdown = dialog.getByRole('button', { name: /^\d+$/ })
  await countdown.waitFor()

  // The code stays valid when the dialog is closed and opened again.
  await inDialog('取消').click()
  await inDialog('立即绑定').click()
  // The countdown goes on although the dialog was closed in between.
  expect(await countdown.isDisabled()).toBe(true)
  await address.fill('bids@example.com')
  // Takes the newest code from the store and puts a space after its third character, so 123456 is
  // typed as 123 456. The form has to ignore the space.
  await dialog.getByPlaceholder('请输入验证码').fill(service.store.codes.filter(() => true).at(-1)!.code.replace(/^.../, '$& '))
  await refuseTwice(BIND, '保存', () => address.inputValue())
  await inDialog('保存').click()
  await dialog.getByText('bids@example.com').waitFor()
  await inDialog('更改绑定').waitFor()
  expect(await time('21:00').getAttribute('aria-checked')).toBe('true')
  expect(await dialog.getByRole('switch').last().isEnabled()).toBe(true)
})

it('calls a robot idle, and its rule unlimited, only after these have loaded', async () => {
  const robot = service.store.robots.get(sampleUser(service, 'creator').userId)!
  // With two cities stored, the rule is limited by region, and the dialog must not present it as
  // unlimited while the names are missing.
  service.transaction(() => service.store.robots.put({ ...robot, rule: { ...robot.rule, projCityList: ['350100', '350200'] } }))
  await answerNext(client, READ, { code: 1001 })
  await page.reload()
  // A failed read gives "-". Only a robot that has really been read may be called idle.
  await page.getByText('您的机器人当前处于：-').waitFor()
  await button('重试').click()
  await page.getByText('空闲状态').waitFor()

  await answerNext(client, REGIONS, { code: 1001 })
  await answerNext(client, CLASSES, { code: 1001 })
  await button('立即配置').click()
  // The field itself offers the retry through its placeholder. The forced click skips the checks
  // whether the input can be clicked normally.
  await dialog.getByPlaceholder('加载失败，点击重试').click({ force: true })
  await dialog.locator('.el-cascader__tags').getByText('福州市').waitFor()
  // The regions are back, but the classes are not. 全部 may appear only after their own "重试".
  expect(await inDialog('全部').count()).toBe(0)
  await inDialog('重试').click()
  await inDialog('全部').waitFor()
})

it('takes the first rule of a user who has no robot yet', async () => {
  // Several reads can take place during this test, and each has to say that there is no robot.
  // Setting times to 0 at the end keeps what is left of these answers from the next test.
  await answerNext(client, READ, { data: null, times: 9 })
  await page.reload()
  await page.getByText('空闲状态').waitFor()
  await button('立即配置').click()
  await dialog.getByPlaceholder('请输入方案名称').fill('第一个方案')
  await dialog.getByPlaceholder('请输入关键词').fill('隧道')
  await inDialog('添加').last().click()
  await inDialog('保存').click()
  await dialog.waitFor({ state: 'hidden' })
  expect(storedRule('creator')).toMatchObject({ cfgName: '第一个方案', projKeywordsList: ['隧道'] })
  await answerNext(client, READ, { times: 0 })
})

it('shows a rule that has never been filled in', async () => {
  await page.reload()
  // Lists that are null have to work like empty ones: all 5 qualifications can still be added, and
  // a first push time can be ticked.
  await answerNext(client, READ, { data: { companyQualifTypeList: null, projKeywordsList: null, pushTimeList: null, keywordNum: 5 }, times: 3 })
  await button('立即配置').click()
  await dialog.getByText('匹配企业资质（还可添加5个）').waitFor()
  await page.keyboard.press('Escape')
  await button('推送设置').click()
  await time('6:00').click()
  expect(await time('6:00').getAttribute('aria-checked')).toBe('true')
})

it('empties the field for a qualification after "添加", but keeps what was picked if the request has failed', async () => {
  await page.reload()
  await button('立即配置').click()
  const box = dialog.locator('p .el-cascader input')
  const add = () => inDialog('添加').first().click()
  const pick = async () => {
    await box.click()
    // The names are chosen level by level. Other menus may hold the same entries out of sight, so
    // only visible ones are clicked.
    for (const name of ['施工总承包', '建筑工程施工总承包']) await page.getByRole('menuitem', { name, exact: true }).filter({ visible: true }).click()
  }
  await pick()
  await answerNext(client, LEVELS, { code: 1001, message: '稍后再试' })
  await add()
  await toast('稍后再试')
  expect(await box.inputValue()).not.toBe('')
  // Works without picking again, because the failed request has left the choice in the field. One
  // of five is now used, so 4 remain.
  await add()
  await dialog.getByText('还可添加4个').waitFor()
  // Two refusals that do empty the field: a qualification that is already in the list, and one for
  // which the service knows no levels. Only the second needs a prepared answer.
  for (const refused of [{ word: '资质重复' }, { data: { list: [] } }]) {
    await pick()
    if (refused.data) await answerNext(client, LEVELS, refused)
    await add()
    if (refused.word) await toast(refused.word)
    await expect.poll(() => box.inputValue()).toBe('')
  }
  // Neither refusal may leave something behind that blocks saving.
  await inDialog('保存').click()
  await dialog.waitFor({ state: 'hidden' })
})
