/*
 * Runs a test service and talks to the editor's addresses over HTTP as an editor page would: it
 * opens a document, loads its content, posts Word files back and compares the answers with the
 * stored text. The service, the sign-in token and the chosen project are made once and shared, so
 * each test starts from the text that earlier ones have left. A test that moves the clock puts it
 * back at its end, since later ones use the same sign-in.
 */
import { memoize } from 'lodash-es'
import { existsSync } from 'node:fs'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, it } from 'vitest'
import { sampleAccounts, sampleUser } from '../../samples/people'
import { startTestService, type TestService } from '../../testing'
import { writeDocx } from '../docx'
import { splitsOf } from '../splits'
import { readWord } from '../word/read'
import { textOf } from '../word/text'
import { removeReplaced } from './saves'
import { openEditor } from './sessions'

const HOUR = 3_600_000
const flow = '/lh-bidctr/uws/pe/proj_bid_flow'
const editing = `${flow}/inst_mgr/doc_build` as const

let service: TestService
let token: string
let instId: number
// The project must have no company and belong to the signed-in user: the last test finishes and
// archives it as a personal bid.
beforeAll(async () => {
  service = await startTestService({ settings: { joiningTime: 0 } })
  token = await service.signIn('13800000002')
  const { userId } = service.service.store.users.find(user => user.bindPhone === '13800000002')!
  instId = service.service.store.projects.find(project => !project.entId && project.userId === userId && project.state === 'running')!.instId
})
afterAll(() => service.stop())

/**
 * A function, not a value, because saving gives the document another file and the former record
 * would name the old one.
 */
const split = () => splitsOf(service.service, instId)[0]
/**
 * The default is worked out at each call, so without an argument this reads the file that is
 * current at that moment.
 */
const text = async (fileId = split().docFileId) => textOf(await readWord(await service.service.files.read(fileId), '')).join()
/** A Word file with this text: for the same text always the same, to the last byte. */
const word = memoize((text: string) => writeDocx([text]))

/** An opened document that is being written. */
async function open(fileAction = 'edit') {
  const { data } = await service.call(`${editing}/doc_split_onlyoffice_edit`, { instId, splitId: split().id, fileAction }, token)
  const { document: { content } } = data.model as { document: { content: string } }
  // Loading makes the server note the document's current file in the session. Calling it again
  // therefore brings an outdated editor up to date, and its next save is accepted.
  const load = () => fetch(content)
  await load()
  /** Returns the reason if it is refused. */
  const save = async (text: string, isLeft = false) => {
    // Equal texts must give equal bytes, because the server recognises a repeated save by the
    // content's hash.
    const body = new Uint8Array(word(text))
    // Only the presence of `left` counts on the server, not its value.
    const response = await fetch(isLeft ? `${content}?left=1` : content, { method: 'POST', headers: { 'Content-Type': 'application/octet-stream' }, body })
    // A successful save answers with `saved` alone, so the missing message gives undefined.
    return (await response.json() as { message?: string }).message
  }
  // The second entry holds the versions' addresses, the first their writers and times. The
  // addresses contain this editor's key, so they stop working with its session.
  return { load, save, history: JSON.parse(data.fileHistory[1]) as { content: string }[] }
}

/**
 * Must match the refusal in `storeEdited` word for word, including the sentence about the kept
 * text.
 */
const ELSEWHERE = '文档已在别处修改，请重新打开。您刚才写的内容会保留在「历史版本」中'

it('refuses text that is based on an outdated version, but keeps it in the history when its editor is closed', async () => {
  // Both editors load the same file, so whichever saves second is outdated.
  const [one, other] = [await open(), await open()]
  // The second save passes because the first one has moved the session on to the file it stored.
  expect([await one.save('甲'), await one.save('甲二')]).toEqual([undefined, undefined])
  expect([await other.save('乙'), await text()]).toEqual([ELSEWHERE, '甲二'])
  expect([await other.save('乙', true), await text()]).toEqual([undefined, '甲二'])
  // The kept version has become the session's file, so the same hash ends the call before the
  // check for outdated text, and no second version appears.
  expect(await other.save('乙', true), 'only its answer was lost').toBeUndefined()
  const { history } = await open()
  // 甲 is absent: the same editor replaced it with 甲二, and replaced versions are left out of the
  // history. The current version is sorted last, so 乙 comes before it.
  const versions = await Promise.all(history.slice(-3).map(async ({ content }) => textOf(await readWord(Buffer.from(await (await fetch(content)).arrayBuffer()), '')).join()))
  expect(versions, 'of all that an editor has saved the last').toEqual([expect.not.stringContaining('乙'), '乙', '甲二'])

  await other.load()
  expect([await other.save('乙三'), await text()]).toEqual([undefined, '乙三'])
  // This session still names the file of 甲二, so a repeat succeeds although the document now says
  // 乙三. Different text, as in the next line, is refused.
  expect(await one.save('甲二'), 'only its answer was lost').toBeUndefined()
  expect([await one.save('甲三'), await text()]).toEqual([ELSEWHERE, '乙三'])
})

it('deletes a document\'s former file only a minute after the new one was saved, and accepts the former number as long as the document is open', async () => {
  const { store, clock, files, transaction } = service.service
  const writer = await open()
  await writer.save('丙')
  const former = split().docFileId
  // Opened before the next save, so that its last history address still points to the former file.
  const { history } = await open('view')
  await writer.save('丙二')
  // Gives four signs of the former file after a cleanup: its record, the file on the disk, its
  // address in the history, and whether a request may still name its number.
  const state = async () => {
    await removeReplaced(service.service)
    const { code } = await service.call('/lh-bidctr/uws/pe/proj/bidflow/file/generation/url', { fileId: former }, token)
    return [!!files.get(former), existsSync(join(service.folder, 'files', String(former))), (await fetch(history.at(-1)!.content)).status, code]
  }
  expect(await state()).toEqual([true, true, 200, 0])
  // A replaced file is kept for 60,000 ms, so 61 seconds are just enough for the cleanup to take
  // it.
  clock.set(clock.now() + 61_000)
  expect(await state()).toEqual([false, false, 404, 0])
  expect(await text()).toBe('丙二')
  // Without sessions no document of the project is open, so the next cleanup also forgets the
  // number. The history address now fails with 401 instead of 404, since its key is gone too.
  transaction(() => store.editorSessions.removeWhere(() => true))
  expect(await state()).toEqual([false, false, 401, 1001])
  clock.set(undefined)
})

it('tells a writer who has replaced the document by an import that it was replaced, not that others have changed it', async () => {
  const editor = await open()
  const { entId, userId } = service.service.store.projects.get(instId)!
  const newFile = service.service.transaction(() => service.service.files.add(word('导入'), '导入.docx', { entId, userId }))
  // The same user imports the file, and the new version carries no editor session. That is how the
  // server tells an own replacement from a change made in another editor.
  await service.call(`${editing}/doc_split_file_change`, { instId, splitId: split().id, newFile }, token)
  expect([await editor.save('旧'), await text()]).toEqual(['文档内容已被替换，请重新打开', '导入'])
})

it('saves a document as long as its writer is signed in, and nothing for a user who may only read it', async () => {
  const [editor, reader] = [await open(), await open('view')]
  const { clock } = service.service
  clock.set(clock.now() + 15 * HOUR)
  expect([await editor.save('第二天'), await text()]).toEqual([undefined, '第二天'])
  // The session was opened for viewing, so it is refused as a writer before its text is compared
  // with anything.
  expect(await reader.save('改')).toBe('该文档已不能保存，请先复制您刚才写的内容')
  clock.set(clock.now() + 7 * 24 * HOUR)
  expect(await editor.save('之后')).toBe('登录过期，请重新登录')
  clock.set(undefined)
})

it('shows neither a part of a bid nor another file any more to a user whose account is disabled, or who has left the company', async () => {
  const { store, transaction } = service.service
  await service.signIn(sampleAccounts.specialist.mobile)
  const viewer = store.tokens.find(({ userId }) => userId === sampleUser(service.service, 'specialist').userId)!
  const project = store.projects.find(({ entId, instId }) => !!entId && splitsOf(service.service, instId).length > 0)!
  const [split] = splitsOf(service.service, project.instId)
  // One address opens a part for writing, the other a bare file without a part, because the server
  // finds the file differently for each.
  const addresses = transaction(() => [split, undefined].map((part) => {
    const { document } = openEditor({ ...service.service, viewer }, split.docFileId, part, !!part).model as { document: { content: string } }
    return document.content
  }))
  const answers = () => Promise.all(addresses.map(async (address) => {
    const response = await fetch(address)
    return response.ok || (await response.json() as { message: string }).message
  }))
  expect(await answers()).toEqual([true, true])
  transaction(() => store.users.patch(viewer.userId, { disabled: true }))
  expect(await answers()).toEqual(['账户已禁用', '账户已禁用'])
  // The account is enabled again first: a disabled account is refused before membership is looked
  // at, and would hide the second reason.
  transaction(() => {
    store.users.patch(viewer.userId, { disabled: false })
    store.members.removeWhere(({ userId }) => userId === viewer.userId)
  })
  expect(await answers()).toEqual(['您已不是该企业的成员', '您已不是该企业的成员'])
})

it('accepts a bare file as a request only at the document editor\'s address', async () => {
  const send = (path: string) => fetch(service.address + path, { method: 'POST', headers: { 'Content-Type': 'application/octet-stream' }, body: new Uint8Array(4) })
  expect(await (await send('/lh-comp/uws/ent_rbac/ent/bind/detail')).json()).toMatchObject({ code: 1001, message: '请求格式有误' })
  // Four zero bytes are no Word file, and the content is read before the key is looked up. Hence
  // 409 and not the 401 of an unknown key, which shows that the body got through.
  expect((await send('/office/documents/unknown')).status).toBe(409)
})

it('withdraws a finished personal bid at its first correction, until it is finished again', async () => {
  const finish = () => service.call(`${editing}/doc_build_finish`, { instId }, token)
  const archive = () => service.call(`${flow}/inst_start/archive`, { instId }, token)
  // Undefined when the list has no group for step 50, which is how the withdrawn bid shows.
  const whole = async () => (await service.call('/lh-bidctr/uws/pe/proj/bidflow/file/list', { instId }, token)).data.find(group => group.currentNodeIndex === 50)
  await finish()
  const editor = await open()
  expect(await whole(), 'opened only').toBeDefined()
  await editor.save('更正')
  // Saving changed text puts the project back to work, so archiving is refused until the next
  // finish.
  expect([await whole(), await archive()]).toEqual([undefined, expect.objectContaining({ code: 1001, message: '标书已修改，请重新完成编辑后再归档' })])
  await finish()
  expect([await whole(), await archive()]).toEqual([expect.anything(), expect.objectContaining({ code: 0 })])
})
