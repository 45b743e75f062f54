import { expect, it, vi } from 'vitest'
import { holdNext } from '../support/answers'
import { forTest, openGallery, type Client } from '../support/client'
import { file, uploadPath } from '../support/uploads'

let client: Client

const field = (label: string) => client.page.locator('.el-form-item').filter({ has: client.page.locator('.el-form-item__label', { hasText: label }) })

async function type(values: Record<string, string>) {
  for (const [label, text] of Object.entries(values)) {
    const box = field(label).locator('input:visible, textarea').first()
    await box.fill(text)
    await box.press('Tab')
  }
}

/**
 * Types into a picker's boxes and leaves it with Enter, again if need be: a panel of times enters the present time as it
 * opens, which on a busy machine can be after the typing.
 */
async function set(label: string, ...values: string[]) {
  const boxes = await field(label).locator('.texts input').all()
  await vi.waitFor(async () => {
    await boxes[0]!.click()
    for (const [index, value] of values.entries()) await boxes[index]!.fill(value)
    await client.page.keyboard.press('Enter')
    await client.page.keyboard.press('Escape')
    expect(await Promise.all(boxes.map(box => box.inputValue()))).toEqual(values)
  }, { timeout: 20_000, interval: 200 })
}

async function pick(label: string, ...options: string[]) {
  await field(label).locator('.el-select, .el-cascader').click()
  for (const option of options) await client.page.locator('[role=option], [role=menuitem]').filter({ hasText: option, visible: true }).click()
}

it('refuses a form with faults, accepts it once they are corrected, and shows the same values when it is read back', async () => {
  client = await forTest(openGallery('form'))
  const { page } = client
  const sent = async (): Promise<unknown> => JSON.parse(await page.locator('pre').innerText())
  const send = () => page.getByRole('button', { name: '提交' }).click()

  await type({ 手机号: '12345', 招标控制价: '5000元', 银行账号: '6.22202E+18' })
  await send()
  const faults = page.locator('.el-form-item__error')
  await expect.poll(() => faults.allInnerTexts()).toEqual([
    '请输入企业名称', '请输入统一信用代码', '请输入正确的手机号', '请输入邮箱', '请输入正确的数字，单位为万元', '请输入正确的银行账号', '请选择项目类型', '请选择所在地区',
    '请选择开标日期', '请选择有效期类型', '请选择承接范围', '请选择评分', '请填写附注',
  ])
  expect(await page.locator('pre').count()).toBe(0)

  await type({
    企业名称: '鹿溪建工集团有限公司', 统一信用代码: '9134 0100 MA2T XYRU 8K', 身份证号: '340104199003071234', 手机号: '+86 138 0000 1234',
    联系电话: '0551-65000618', 座机: '400-800-1234', 密码: 'abc123', 招标控制价: '8,650.126万元', 银行账号: '6222 0213 0200 1234 567',
    开标日期: '2025-06-24', 截止时间: '2025-06-20 17:00:00', 年度: '2025', 月份: '2025-06', 备注: '无', 附注: '已核对',
  })
  // The first click gives the focus and opens the calendar, each further one opens it again.
  await field('开标日期').click()
  await page.keyboard.press('Escape')
  await field('开标日期').locator('input:visible').click()
  await page.locator('td.available').filter({ hasText: '25', visible: true }).click()
  await field('邮箱').locator('input').fill('lin@q')
  await page.getByText('lin@qq.com').click()
  await set('签到时刻', '09:30:00')
  await pick('项目类型', '设计')
  await pick('所在地区', '安徽省', '合肥市')
  await set('有效期', '2025-03-12', '2028-03-11')
  await set('公示期', '2025-06-01', '2025-06-07')
  await set('施工时间', '2025-07-01 08:00:00', '2025-12-31 18:00:00')
  await set('办公时间', '09:00:00', '17:30:00')
  for (const choice of ['长期', '监理', '二', '不再提示', '江苏']) await page.locator('label, .el-tree-node__content').filter({ hasText: new RegExp(`^${choice}$`) }).locator('span').first().click()
  await field('共享').locator('.el-switch').click()
  await field('评分').locator('button').nth(1).click()

  await send()
  await page.locator('pre').waitFor()
  const values = await sent()
  expect(values).toEqual({
    name: '鹿溪建工集团有限公司', creditCode: '91340100MA2TXYRU8K', contact: { idCard: '340104199003071234', mobile: '13800001234' },
    phone: '0551-65000618', landline: '400-800-1234', email: 'lin@qq.com', password: 'abc123', price: 8650.13, account: '6222021302001234567',
    creator: '周以宁', kind: 2, region: ['ah', 'hf'], open: '2025-06-25', deadline: '2025-06-20 17:00:00', year: '2025', month: '2025-06', time: '09:30:00',
    validFrom: '2025-03-12', validTo: '2028-03-11', shownFrom: '2025-06-01 00:00:00', shownTo: '2025-06-07 23:59:59',
    work: ['2025-07-01 08:00:00', '2025-12-31 18:00:00'], hours: ['09:00:00', '17:30:00'], term: 2, scopes: [3], weekdays: ['二'],
    silent: true, shared: true, stars: 2, slot: '已核对', parts: ['js', 'east'], files: '', remark: '无', member: '',
  })

  await page.getByRole('button', { name: '重置' }).click()
  await expect.poll(() => field('企业名称').locator('input').inputValue()).toBe('')
  await page.getByRole('button', { name: '回填' }).click()
  await expect.poll(() => field('企业名称').locator('input').inputValue()).toBe('鹿溪建工集团有限公司')
  await send()
  // Each range is sent as two fields, from which the form doesn't fill it again.
  const ranges = { validFrom: '', validTo: '', shownFrom: '', shownTo: '' }
  await expect.poll(sent).toEqual({ ...Object(values), ...ranges })
})

it('a typed time replaces the present time that an opened time field shows', async () => {
  client = await forTest(openGallery('form'))
  const { page } = client
  const box = field('签到时刻').locator('.texts input')
  await page.clock.setFixedTime('2026-12-24T10:00:00')
  await box.click()
  await expect.poll(() => box.inputValue()).toBe('10:00:00')
  await page.keyboard.type('16:45:00')
  expect(await box.inputValue()).toBe('16:45:00')
})

it('each of several quick clicks turns the wheel of a time field by one', async () => {
  client = await forTest(openGallery('form'))
  const { page } = client
  const box = field('签到时刻').locator('.texts input')
  await page.clock.setFixedTime('2026-12-24T10:00:00')
  await box.click()
  // `hover` would scroll the entry to the middle, and so choose it.
  const present = page.locator('.el-time-spinner__list:visible').nth(1).getByText('00', { exact: true })
  const underMouse = () => page.evaluate(() => document.querySelector('.el-time-spinner__item:hover')?.textContent)
  await expect.poll(async () => {
    const { x, y, width, height } = (await present.boundingBox())!
    await page.mouse.move(x + width / 2, y + height * 1.5)
    return [height, await underMouse()]
  }).toEqual([32, '01'])
  for (const [clickCount, turned] of [[1, '02'], [2, '03']] as const) {
    await page.mouse.down({ clickCount })
    await page.mouse.up({ clickCount })
    await expect.poll(underMouse).toBe(turned)
  }
  expect(await box.inputValue()).toBe('10:02:00')
})

it('accepts the two dates of a period as they are typed, and says if one is no date', async () => {
  client = await forTest(openGallery('form-records'))
  const { page } = client
  const boxes = field('计划开标').locator('.texts input')
  const [start, end] = [boxes.first(), boxes.last()]
  const cases = [
    ['2025/7/1', '', ['2025-07-01 00:00:00', ''], []],
    ['', '20250701', ['', '2025-07-01 23:59:59'], []],
    ['2025-07-01', '2020-13-40', ['2025-07-01 00:00:00', '2020-13-40'], ['请输入正确的日期']],
    ['2025-07-02', '2025-07-01', ['2025-07-02 00:00:00', '2025-07-01 23:59:59'], ['开始时间不能晚于结束时间']],
    ['', '', null, []],
  ] as const
  for (const [first, last, value, faults] of cases) {
    await start.fill(first)
    await end.fill(last)
    expect(JSON.parse(await page.locator('pre').innerText())).toHaveProperty('open', value)
    await end.press('Tab')
    await expect.poll(() => field('计划开标').locator('.el-form-item__error').allInnerTexts()).toEqual(faults)
  }
})

it('adds the missing date of a period by one click on a day', async () => {
  client = await forTest(openGallery('form-records'))
  const { page } = client
  const boxes = field('计划开标').locator('.texts input')
  const cases = [
    ['2001-07-01', '', ['2001-07-01 00:00:00', expect.stringMatching(/-15 23:59:59$/)]],
    ['', '2099-07-01', [expect.stringMatching(/-15 00:00:00$/), '2099-07-01 23:59:59']],
  ] as const
  for (const [start, end, value] of cases) {
    await boxes.first().fill(start)
    await boxes.last().fill(end)
    await page.locator('td.available').filter({ hasText: '15', visible: true }).first().click()
    await expect.poll(() => page.locator('.el-picker-panel:visible').count()).toBe(0)
    expect(JSON.parse(await page.locator('pre').innerText())).toHaveProperty('open', value)
  }
})

it('keeps the picked date of a period when the other one is typed', async () => {
  client = await forTest(openGallery('form-records'))
  const { page } = client
  const boxes = field('计划开标').locator('.texts input')
  await boxes.first().click()
  await page.locator('td.available').filter({ hasText: '15', visible: true }).first().click()
  await boxes.last().click()
  await boxes.last().fill('2099-7-1')
  expect(JSON.parse(await page.locator('pre').innerText())).toHaveProperty('open', ['2025-07-15 00:00:00', '2099-07-01 23:59:59'])

  await page.keyboard.press('Enter')
  await boxes.first().click()
  await page.locator('td.available').filter({ hasText: '16', visible: true }).first().click()
  await boxes.first().fill('2025-7-2')
  expect(JSON.parse(await page.locator('pre').innerText())).toHaveProperty('open', ['2025-07-02 00:00:00', '2099-07-01 23:59:59'])
})

it('picking one day changes only the date of a period that was clicked; picking two days changes both', async () => {
  client = await forTest(openGallery('form-records'))
  const { page } = client
  const boxes = field('计划开标').locator('.texts input')
  const pick = (day: string) => page.locator('td.available').filter({ hasText: day, visible: true }).first().click()
  const leave = async () => {
    await page.locator('pre').click({ position: { x: 900, y: 2 } })
    await page.locator('.el-picker-panel:visible').waitFor({ state: 'detached' })
  }
  const cases = [
    [boxes.first(), ['16'], ['2025-07-16 00:00:00', '2025-12-31 18:00:00'], []],
    [boxes.last(), ['10'], ['2025-07-16 00:00:00', '2025-07-10 23:59:59'], ['开始时间不能晚于结束时间']],
    [boxes.last(), ['20'], ['2025-07-16 00:00:00', '2025-07-20 23:59:59'], []],
    [boxes.last(), ['17', '19'], ['2025-07-17 00:00:00', '2025-07-19 23:59:59'], []],
  ] as const
  for (const [box, days, value, faults] of cases) {
    await box.click()
    for (const day of days) await pick(day)
    await leave()
    expect(JSON.parse(await page.locator('pre').innerText())).toHaveProperty('open', value)
    await expect.poll(() => field('计划开标').locator('.el-form-item__error').allInnerTexts()).toEqual(faults)
  }
  for (const box of [boxes.first(), boxes.last()]) await box.fill('')
  await leave()
  await boxes.first().click()
  await pick('15')
  await leave()
  expect(JSON.parse(await page.locator('pre').innerText())).toHaveProperty('open', [expect.stringMatching(/-15 00:00:00$/), ''])
})

it('a picked day goes to the date of a period that was clicked last, also right after a date was typed or picked', async () => {
  client = await forTest(openGallery('form-records'))
  const { page } = client
  const boxes = field('计划开标').locator('.texts input')
  const [start, end] = [boxes.first(), boxes.last()]
  const pick = (day: string) => page.locator('td.available').filter({ hasText: day, visible: true }).first().click()
  const typing = (box: typeof start, day: string) => async () => {
    await box.click()
    await box.fill(day)
  }
  const picking = (box: typeof start, day: string) => async () => {
    await box.click()
    await pick(day)
  }
  const cases = [
    [['', ''], [typing(start, '2025-07-02')], start, [/-16 /, '']],
    [['', ''], [typing(end, '2025-07-20')], end, ['', /-16 /]],
    [['', ''], [picking(start, '15')], start, [/-16 /, '']],
    [['2025-07-05', '2025-07-25'], [typing(start, '2025-07-02')], start, [/-16 /, /-25 /]],
    [['2025-07-05', '2025-07-25'], [picking(end, '15')], end, [/-05 /, /-16 /]],
    [['2025-07-05', '2025-07-25'], [picking(start, '15'), typing(end, '2025-07-20')], start, [/-16 /, /-20 /]],
  ] as const
  for (const [[first, last], before, box, value] of cases) {
    await start.fill(first)
    await end.fill(last)
    await page.keyboard.press('Enter')
    await page.locator('.el-picker-panel:visible').waitFor({ state: 'detached' })
    for (const act of before) await act()
    await box.click()
    await pick('16')
    expect(JSON.parse(await page.locator('pre').innerText())).toHaveProperty('open', value.map(end => end && expect.stringMatching(end)))
  }
})

it('lets a day and a time be picked in the open calendar, whose own text boxes can\'t be typed in', async () => {
  client = await forTest(openGallery('form'))
  const { page } = client
  const box = field('截止时间').locator('.texts input')
  await box.fill('2027-2-28 9:30')
  for (const hint of ['选择日期', '选择时间']) {
    const own = page.locator('.el-picker-panel').getByPlaceholder(hint).filter({ visible: true })
    await own.click()
    await page.keyboard.type('2027-2-30')
    expect(await own.inputValue()).toBe(hint === '选择日期' ? '2027-02-28' : '09:30:00')
  }
  await page.locator('.el-time-panel__btn.confirm:visible').click()
  await page.locator('td.available').filter({ hasText: '15', visible: true }).click()
  await page.locator('.el-picker-panel__footer:visible').getByRole('button', { name: '确定' }).click()
  expect(await box.inputValue()).toBe('2027-02-15 09:30:00')
})

it('shows no value and no error of one record in the next', async () => {
  client = await forTest(openGallery('form-records'))
  const { page } = client
  const press = (name: string) => page.getByRole('button', { name }).click()
  const faults = () => page.locator('.el-form-item__error').allInnerTexts()

  await field('投标小组').getByText('不分组').waitFor()
  expect(await field('有效期').getByPlaceholder('开始时间').inputValue()).toBe('2025-03-12')
  await press('提交')
  await expect.poll(faults).toEqual(['请选择有效期', '请选择承诺', '请选择负责区域', '请上传附件'])
  await field('负责区域').getByText('安徽').click()
  await expect.poll(faults).toEqual(['请选择有效期', '请选择承诺', '请上传附件'])

  // No error may stay, not even from one new record to the next, which holds the same.
  for (const way of ['换记录', '换记录', '重置']) {
    await press('提交')
    await page.locator('.is-error').first().waitFor()
    await field('邮箱').locator('input').click()
    await press(way)
    // Long enough for a new fault to appear, and for the old ones to fade.
    await page.waitForTimeout(300)
    await expect.poll(faults).toEqual([])
    expect(await page.locator('.is-error').count()).toBe(0)
  }
  expect(await field('名称').locator('input').inputValue()).toBe('重置之后')

  await pick('类型', '施工')
  await field('投标小组').hover()
  await field('投标小组').locator('.el-select__clear').click()
  expect(JSON.parse(await page.locator('pre').innerText())).toMatchObject({ kind: 1, group: '' })
})

it('a file that is still being sent isn\'t added to the record that is opened next', async () => {
  client = await forTest(openGallery('form-records'))
  const { page } = client
  const release = await holdNext(client, uploadPath)
  const stored = page.waitForResponse(`**${uploadPath}`)
  await page.locator('input[type=file]').setInputFiles(file('授权书.pdf'))
  await field('附件').getByText('授权书.pdf').waitFor()
  await page.getByRole('button', { name: '换记录' }).click()
  await release()
  await stored
  await page.waitForTimeout(200)
  expect(JSON.parse(await page.locator('pre').innerText())).toMatchObject({ group: 1, file: {} })
  expect(await field('附件').getByText('授权书.pdf').count()).toBe(0)
})
