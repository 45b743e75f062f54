import { expect, it } from 'vitest'
import { forFile, openGallery } from '../support/client'

const { page } = await forFile(openGallery('entries'))
const choose = (entry: string) => page.getByRole('menuitem', { name: entry }).filter({ visible: true })

it('a list of cities or dictionary entries gives a form or a search only the chosen entry itself', async () => {
  for (const part of [page.locator('section').first(), page.locator('section').last()]) {
    await part.getByPlaceholder('请选择发布城市').click()
    await choose('安徽省').click()
    await choose('合肥市').click()
    await part.getByPlaceholder('请选择项目属地').click()
    await choose('江苏省').locator('.el-radio').click()
    await page.keyboard.press('Escape')
    await part.locator('.el-select').click()
    await page.getByRole('option', { name: '技术负责人' }).filter({ visible: true }).click()
    await part.getByPlaceholder('请选择证书类型').click()
    await choose('学历证书').locator('.el-radio').click()
    await page.keyboard.press('Escape')
  }
  await page.getByRole('button', { name: '查询' }).click()
  const chosen = { city: '340100', region: '320000', duty: '2', kind: '/597/' }
  await expect.poll(async () => JSON.parse(await page.locator('output').innerText())).toEqual({ values: chosen, found: chosen })
})
