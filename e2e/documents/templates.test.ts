/*
 * Replaces a bid's documents by those of a template, then creates, lists and deletes templates of
 * the enterprise. Requests that should fail or arrive late are prepared with `answerNext` or
 * `holdNext` before the click that sends them, and results are checked in the store as well as on
 * the page. The second test needs the first: it deletes a template that the first one put into the
 * store.
 */
import { expect, it } from 'vitest'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openClient } from '../support/client'
import { tasksOf } from '../support/projects'
import { go } from '../support/sign-in'
import { file } from '../support/uploads'

const CHANGE = '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_tplt_change'
const TEMPLATES = '/lh-bidctr/uws/bid_doc/cfg/list'
const LIBRARY = '/lh-bidctr/uws/ent/bid_doc_tplt_mgr'
const SENTENCE = '我已知晓当前操作会覆盖投标文件并无法撤回'

const client = await forFile(openClient({ as: 'creator' }))
const { page, server: { service } } = client

const button = (name: string) => page.getByRole('button', { name, exact: true })
const toast = (text: string) => page.locator('.el-message').filter({ hasText: text }).first().waitFor()
/**
 * Matches the heading exactly, so that a button sought within the card belongs to the template of
 * that name.
 */
const card = (name: string) => page.getByRole('listitem').filter({ has: page.getByRole('heading', { name, exact: true }) })

it('replaces a bid\'s documents by another template\'s only after a typed sentence, and reports success only if they were replaced', async () => {
  const [{ instId }] = tasksOf(service, 'creator', 50)
  // Returns once the confirm button is hidden, whether or not the sentence was accepted. The
  // callers have to check the outcome themselves.
  const choose = async (sentence: string) => {
    await card('公路工程施工投标文件').getByRole('button', { name: '选择模板' }).click()
    await page.getByPlaceholder('请输入红色部分文字内容').fill(sentence)
    await button('确认').click()
    await button('确认').waitFor({ state: 'hidden' })
  }
  const parts = () => service.store.splitDocuments.filter(split => split.instId === instId).length
  await go(page, `/workbench/page/edit-bidding-documents-page?instId=${instId}&type=edit&pageCode=50`)
  // This made-up template has no list of files, and its card must still say 0. One request is
  // answered this way; the search below gets the real list.
  await answerNext(client, TEMPLATES, { data: { list: [{ id: 1, tpltName: '没有文件的模板' }], total: 1 } })
  await button('更换模板').click()
  await card('没有文件的模板').getByText('文件数量：0').waitFor()
  await page.getByPlaceholder('输入关键词搜索').fill('公路')
  await page.keyboard.press('Enter')
  // The trailing space makes the sentence wrong. That it replaced nothing shows in the count of 7
  // below.
  await choose(`${SENTENCE} `)
  // Each message carries its code, so the toast for 1001, if still visible, can't pass for the one
  // for 2001.
  for (const code of [1001, 2001]) {
    await answerNext(client, CHANGE, { code, message: `不能更换${code}` })
    await choose(SENTENCE)
    await toast(`不能更换${code}`)
  }
  expect(parts()).toBe(7)
  await choose(SENTENCE)
  await toast('更换成功')
  // The outline must have the new section before the parts are counted: 7 before the change, 10
  // after it.
  await page.locator('.outline').getByText('八、财务状况').waitFor()
  expect(parts()).toBe(10)

  await button('更换模板').click()
  await button('自定义模板').click()
  await page.getByRole('tab', { name: '企业模板' }).click()
  await page.getByText('空空如也').waitFor()
  await page.getByRole('dialog').press('Escape')
  const { store, transaction, nextId, clock } = service
  const template = store.documentTemplates.find(({ ownerType }) => ownerType === 2)!
  // A fresh `tpltId` makes this a second record beside the copied one. The dialog must list it
  // when opened again, without a reload of the page.
  transaction(() => store.documentTemplates.put({ ...template, tpltId: nextId(), tpltName: '公路养护投标文件', createTime: clock.text() }))
  await button('更换模板').click()
  await card('公路养护投标文件').waitFor()
  await page.getByRole('dialog').press('Escape')
  await page.getByRole('dialog').waitFor({ state: 'hidden' })
})

it('saves a template with all its files, and with none of another template\'s', async () => {
  const stored = (name: string) => {
    const template = service.store.documentTemplates.filter(({ tpltName }) => tpltName === name)[0]
    return template && { ownerType: template.ownerType, files: template.files.map(id => service.files.get(id)!.fileName) }
  }
  const input = page.getByRole('dialog').locator('input[type=file]')
  await go(page, '/resource/enterprise/index')
  await page.getByRole('tab', { name: '企业模板' }).click()
  await card('联合体投标文件').waitFor()
  // The details of one template are held back while a new one is begun, and arrive in the middle
  // of it. Its files must not end up in the new template, as the stored list at the end proves.
  const release = await holdNext(client, `${LIBRARY}/tplt_detail`)
  await card('联合体投标文件').getByRole('button', { name: '编辑模板' }).click()
  await button('上传').click()
  await release()

  await page.getByLabel('标书名称').fill('隧道工程技术标')
  const releaseFile = await holdNext(client, `${LIBRARY}/upload_file_client`)
  await input.setInputFiles(file('上册.docx'))
  // A file whose upload hasn't finished doesn't count yet, so confirming now asks for a file.
  await button('确认').click()
  await toast('请上传文件')
  await releaseFile()
  await page.getByText('上传成功').waitFor()
  await input.setInputFiles([file('中册.docx'), file('下册.docx')])
  await expect.poll(() => page.getByText('上传成功').count()).toBe(3)
  await answerNext(client, `${LIBRARY}/tplt_add`, { code: 2001 })
  // Listening starts before the click, or a quick answer could be missed. After the refusal the
  // form must still hold its three files, and the second confirm waits until the button is no
  // longer busy.
  const refused = page.waitForResponse(`**${LIBRARY}/tplt_add`)
  await button('确认').click()
  await refused
  await button('确认').and(page.locator(':not([aria-busy])')).click()
  await card('隧道工程技术标').waitFor()
  // A later batch goes before the earlier file but keeps its own order: 上册 came first, then 中册 and
  // 下册 together.
  expect(stored('隧道工程技术标')).toEqual({ ownerType: 2, files: ['中册.docx', '下册.docx', '上册.docx'] })

  const word = page.getByPlaceholder('请输入内容')
  await word.fill('还没搜索')
  await go(page, '/desktop')
  const { tpltId } = service.store.documentTemplates.find(({ tpltName }) => tpltName === '隧道工程技术标')!
  // Renamed behind the page's back: the new name appears on return only if the list is loaded
  // again and the word typed without a search doesn't filter it.
  service.transaction(() => service.store.documentTemplates.patch(tpltId, { tpltName: '隧道工程商务标' }))
  await go(page, '/resource/enterprise/index')
  await card('隧道工程商务标').waitFor()
  await word.fill('')
  await card('隧道工程商务标').getByRole('button', { name: '删除' }).click()
  await button('确定').click()
  await toast('删除成功')
  await card('隧道工程商务标').waitFor({ state: 'detached' })

  const quicker = card('公路养护投标文件')
  await quicker.waitFor()
  // The template is already gone from the store when its delete button is pressed, and the card
  // must disappear all the same.
  service.transaction(() => service.store.documentTemplates.removeWhere(({ tpltName }) => tpltName === '公路养护投标文件'))
  await quicker.getByRole('button', { name: '删除' }).click()
  await button('确定').click()
  await quicker.waitFor({ state: 'detached' })
})
