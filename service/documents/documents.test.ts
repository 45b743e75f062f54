/*
 * Calls the document endpoints of a running test service as a client would, and reaches into its
 * store where a state has to be forced. The tests share one project at step 50 and run in order:
 * each finds the documents as the former ones left them. Tests that put in an unusable file
 * therefore put the former one back. The joining test moves the project on to step 60, and the
 * last test starts from the bid made there.
 */
import { afterAll, beforeAll, expect, it } from 'vitest'
import type { Id } from '@/contract/envelope'
import { readSample } from '../samples/files'
import { mainMembers } from '../samples/people'
import { startTestService, type TestService } from '../testing'
import { writeDocx } from './docx'
import { joinDocuments } from './finish'
import { readWord } from './word/read'
import { textOf as wordsOf } from './word/text'

const editing = '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build'
const files = '/lh-bidctr/uws/proj/bidflow/file'

let service: TestService
let editor: string
let stranger: string
let instId: Id
beforeAll(async () => {
  // Without a waiting time, finishing goes straight on to joining; the test of the interruption
  // sets its own time.
  service = await startTestService({ settings: { joiningTime: 0 } })
  const { store } = service.service
  // Step 50 must still be open, or the service would refuse the changes that the tests make.
  const project = store.projects.find(({ state, step, steps }) => state === 'running' && step === 50 && steps.some(each => each.code === 50 && each.status === 0))!
  instId = project.instId
  // The rights depend on the step's executors, so the editor is looked up among them and not
  // chosen by a fixed phone number.
  const { userId } = mainMembers(service.service).find(member => project.steps.find(step => step.code === 50)!.executors.includes(member.userId))!
  editor = await service.signIn(store.users.get(userId)!.bindPhone)
  stranger = await service.signIn('13800000015')
})
afterAll(() => service.stop())

/**
 * Asks the service anew at each call, because filling, importing and editing give a document
 * another `docFileId`.
 */
async function splits() {
  return (await service.call(`${editing}/step_dtl`, { instId }, editor)).data.docSplitList
}

/** What the client would download for a document's file. */
async function textOf(fileId: Id) {
  // Takes the client's way: the service gives an address for the file, and the content is fetched
  // from there. The result is a list of texts, one for each paragraph.
  const { data } = await service.call(`${files}/generation/url`, { fileId }, editor)
  return wordsOf(await readWord(Buffer.from(await (await fetch(data)).arrayBuffer()), ''))
}

async function open(splitId: Id, fileAction: string, token = editor) {
  const { data } = await service.call(`${editing}/doc_split_onlyoffice_edit`, { instId, splitId, fileAction }, token)
  // Gathers from the editor's settings what the tests compare. The second entry of `fileHistory`
  // is itself JSON text and has to be parsed.
  return { ...data.model.editorConfig as { mode: string }, key: (data.model.document as { key: string }).key, history: JSON.parse(data.fileHistory[1]) as unknown[] }
}

it('fills the template anew from the chosen records', async () => {
  const [{ id, docFileId }] = await splits()
  expect((await textOf(docFileId)).join()).toContain('{{projName}}')
  // The person is put straight into the store, in the company of the first main member, to have a
  // record whose id can be chosen as `principalPuId`.
  const person = service.service.transaction(() => {
    const { entId } = mainMembers(service.service)[0]
    const data = { refCtfType: 'job' as const, fullName: '宋知远', idCard: '', mobile: '', address: '', duty: '', hasLegal: 2, socialSecImgList: [], labContractTimeStart: '', labContractTimeEnd: '', labContractImgList: [] }
    return service.service.store.persons.put({ id: service.service.nextId(), entId, data })
  })
  const { data: empty } = await service.call(`${editing}/doc_data_get`, { instId }, editor)
  // Before anything is saved, the service answers with defaults, which the client can send back
  // completed.
  expect(empty).toMatchObject({ principalPuId: '', bidBondType: '1', bidBondFile: {}, projUser: [] })
  const fill = { ...empty, principalPuId: person.id, docTime: '2026-05-06 00:00:00' }
  expect(await service.call(`${editing}/doc_data_save`, { instId, ...fill }, editor)).toMatchObject({ code: 0 })
  expect(await service.call(`${editing}/do_all_split_doc_fill_by_tplt`, { instId }, editor)).toMatchObject({ code: 0 })

  const text = (await textOf(docFileId)).join('\n')
  expect(text).toContain('宋知远')
  expect(text).toContain('日期：2026-05-06')
  expect(text).not.toContain('{{')
  expect((await open(id, 'view')).history).toHaveLength(2)
})

// Both halves swap the template of the second document: a faulty placeholder stops the whole
// filling, an unreadable file just its own document.
it('leaves out a document whose template is no Word file, and fills none if one template has a faulty placeholder', async () => {
  const { store, files, transaction } = service.service
  const before = await splits()
  const { id, docBsiName } = before[1]
  // Fills with another template for that one document and tells which documents got a new file.
  // The comparison is with `before`, taken once, so the second call would also show changes made
  // by the first.
  const fill = async (template: Buffer, name: string) => {
    const { templateFileId } = store.splitDocuments.get(id)!
    transaction(() => store.splitDocuments.patch(id, { templateFileId: files.add(template, name).fileId }))
    const answer = await service.call(`${editing}/do_all_split_doc_fill_by_tplt`, { instId }, editor)
    // The former template is put back whatever the answer was, since later tests fill these
    // documents again.
    transaction(() => store.splitDocuments.patch(id, { templateFileId }))
    return { answer, changed: (await splits()).map(({ docFileId }, index) => docFileId !== before[index].docFileId) }
  }
  // The braces are never closed. The refusal names the document at fault, and the others keep
  // their files although their own templates are in order.
  expect(await fill(writeDocx(['{{projName']), '函.docx')).toEqual({
    answer: expect.objectContaining({ code: 1001, message: expect.stringContaining(`「${docBsiName}」`) }), changed: before.map(() => false),
  })
  // Here the answer is a success, and each document but the one at index 1 has a new file.
  expect(await fill(Buffer.from('%PDF-1.7'), '函.pdf')).toMatchObject({ answer: { code: 0 }, changed: before.map((_, index) => index !== 1) })
  expect(store.dynamics.all().at(-1)!.opContent).toContain(`「${docBsiName}」`)
})

it('names the enclosures that the filled documents can\'t show, until these are replaced', async () => {
  const { store, files, transaction } = service.service
  const { entId, userId } = store.projects.get(instId)!
  // Saves the given content as the bid bond, fills the documents, and returns the answer together
  // with the last journal entry, as both must name the same enclosures.
  const fillWith = async (bond: Buffer) => {
    const bidBondFile = transaction(() => files.add(bond, '保函 & 附页.pdf', { entId, userId }))
    const { data: fill } = await service.call(`${editing}/doc_data_get`, { instId }, editor)
    // `bidBondFile` stands after the spread, so it replaces the one among the saved data.
    await service.call(`${editing}/doc_data_save`, { ...fill, instId, bidBondFile }, editor)
    const { data } = await service.call(`${editing}/do_all_split_doc_fill_by_tplt`, { instId }, editor)
    return [data, store.dynamics.all().at(-1)!.opContent]
  }
  // The content is a bare PDF header without a page to show. The "&" in the name must come back as
  // it was written, not escaped for XML.
  expect(await fillWith(Buffer.from('%PDF-1.7'))).toEqual([{ unfilled: [], unreadable: ['保函 & 附页.pdf'] }, expect.stringContaining('「保函 & 附页.pdf」')])
  // With a readable bond, the journal entry ends after its first words, without the clauses about
  // documents and enclosures.
  expect(await fillWith(readSample('licence'))).toEqual([{ unfilled: [], unreadable: [] }, '一键填充了标书'])
})

it('lets only the step\'s executor change the documents', async () => {
  const [{ id }] = await splits()
  // The stranger asks to edit too, but isn't refused: the editor opens for reading.
  expect([await open(id, 'edit', stranger), await open(id, 'edit')]).toMatchObject([{ mode: 'view' }, { mode: 'edit' }])

  // A document of another project, sent with the id of the editor's own one, must not be deleted
  // by way of the rights in the latter.
  const foreign = service.service.store.splitDocuments.find(split => split.instId !== instId)!
  expect(await service.call(`${editing}/doc_split_delete`, { instId, splitIds: [foreign.id] }, editor)).toMatchObject({ code: 1001 })
  expect(await service.call(`${editing}/doc_split_status_change`, { instId, splitId: id, docStatus: 1 }, stranger)).toMatchObject({ code: 403 })
})

it('imports only files that can be joined into the bid', async () => {
  const [{ id: splitId, docFileId }] = await splits()
  const { entId, userId } = service.service.store.projects.get(instId)!
  const add = (content: Uint8Array, name: string) => service.service.transaction(() => service.service.files.add(content, name, { entId, userId }))
  const replace = (newFile: object) => service.call(`${editing}/doc_split_file_change`, { instId, splitId, newFile }, editor)
  // The name ends in .docx, but the content decides. After the refusal the document still has its
  // former file.
  expect(await replace(add(Buffer.from('%PDF-1.7'), '资格.docx'))).toMatchObject({ code: 1001 })
  expect((await splits())[0].docFileId).toBe(docFileId)
  // The key is read before the import, to be compared with the one after it.
  const { key } = await open(splitId, 'view')
  expect(await replace(add(writeDocx(['资格']), '资格.docx'))).toMatchObject({ code: 0 })
  expect(await textOf((await splits())[0].docFileId)).toEqual(['资格'])
  // With the same key, the editor would open the new text where the former one was left.
  expect((await open(splitId, 'view')).key).not.toBe(key)
})

it('fills the documents from the company\'s template as it was last edited, and still names that template after it was deleted', async () => {
  const library = '/lh-bidctr/uws/ent/bid_doc_tplt_mgr'
  const { data: { list: [general] } } = await service.call('/lh-bidctr/uws/bid_doc/cfg/list', { bidDocTypeId: 1 }, editor)
  // The company's template starts with the files of a general one, so its edited files can be told
  // apart by their texts and names.
  await service.call(`${library}/tplt_add`, { ownerType: 1, tpltName: '常用标书', tpltFileList: general.tpltFileJsnary! }, editor)
  const { data: { list: [{ tpltId }] } } = await service.call(`${library}/tplt_query`, { ownerType: 1 }, editor)
  await service.call(`${editing}/doc_tplt_change`, { instId, docTpltId: tpltId }, editor)
  const { entId, userId } = service.service.store.projects.get(instId)!
  // The first two files get new contents below; the rest are passed on unchanged.
  const [first, second, ...others] = general.tpltFileJsnary!
  // Templates list the last upload first, so the new files come in another order.
  const renewed = service.service.transaction(() => [['第二份', second.fileName], ['第一份', `改好的${first.fileName}`]]
    .map(([text, name]) => service.service.files.add(writeDocx([text]), name, { entId, userId })))
  // The second file keeps its name and the first gets a longer one, and they arrive in reverse
  // order. Matching them to the documents by position would swap the two texts.
  await service.call(`${library}/tplt_edit`, { tpltId, ownerType: 1, tpltName: '市政标书', tpltFileList: [...renewed, ...others] }, editor)
  await service.call(`${editing}/do_all_split_doc_fill_by_tplt`, { instId }, editor)
  const filled = await splits()
  expect([await textOf(filled[0].docFileId), await textOf(filled[1].docFileId)]).toEqual([['第一份'], ['第二份']])
  // The document takes its title from the renamed file, without the extension.
  expect(filled[0].docBsiName).toMatch(/^改好的[^.]+$/)
  await service.call(`${library}/tplt_delete`, { tpltId }, editor)
  // The name comes from the project's own record, where the edited one was kept. With the template
  // gone, its type falls back to 3.
  expect((await service.call(`${editing}/step_dtl`, { instId }, editor)).data).toMatchObject({ docTpltName: '市政标书', bidDocTypeId: 3 })
})

it('doesn\'t join the documents if one of them is unreadable, and names that one', async () => {
  const { store, files, transaction } = service.service
  const [{ id, docFileId, docBsiName }] = await splits()
  // Patches the store directly, past the check that refuses such a file on import.
  const use = (fileId: Id) => transaction(() => store.splitDocuments.patch(id, { docFileId: Number(fileId) }))
  use(files.add(Buffer.from('%PDF-1.7'), '扫描件.pdf').fileId)
  expect(await service.call(`${editing}/doc_build_finish`, { instId }, editor)).toMatchObject({ code: 1001, message: expect.stringContaining(`「${docBsiName}」`) })
  // A failed joining must not move the project on.
  expect(store.projects.get(instId)).toMatchObject({ step: 50 })
  // Later tests join these documents, which the PDF would prevent.
  use(docFileId)
})

it('joins the documents anew if one of them is saved meanwhile', async () => {
  const { store, files, transaction } = service.service
  const [{ id, docFileId }] = await splits()
  const use = (fileId: Id) => transaction(() => store.splitDocuments.patch(id, { docFileId: Number(fileId) }))
  // Not awaited yet: the file is exchanged while the joining is under way, and the result must
  // hold the new text.
  const joining = joinDocuments(service.service, Number(instId))
  use(files.add(writeDocx(['刚刚保存']), '函.docx').fileId)
  expect(wordsOf(await readWord(await joining, '')).join()).toContain('刚刚保存')
  use(docFileId)
})

it('joins all documents into one bid, unless the user interrupts the joining', async () => {
  // Renamed, because the path in the outer `files` is needed below to list the project's files.
  const { store, files: stored, transaction } = service.service
  const [first, ...others] = await splits()
  // Read before the joining, to look for each document's paragraphs in the whole bid afterwards.
  const texts = await Promise.all(others.map(split => textOf(split.docFileId)))
  // The slash can't stay in a file name, and the placeholder was never filled: the one shows in
  // the bid's name, the other in its text.
  transaction(() => {
    store.projects.patch(instId, { projName: '南湖路/北湖路改造工程' })
    store.splitDocuments.patch(first.id, { docFileId: stored.add(writeDocx(['工程名称：{{projName}}']), '函.docx').fileId })
  })
  const finish = () => service.call(`${editing}/doc_build_finish`, { instId }, editor)
  const interrupt = () => service.call(`${editing}/doc_build_finish_interrupt_apply`, { instId }, editor)

  // Leaves 200 ms in which the interruption can arrive before the joining begins.
  service.service.settings.joiningTime = 200
  const finishing = finish()
  // Lets the service work until the joining is marked in the store; before that there would be
  // nothing to interrupt.
  while (!service.service.store.bidDocuments.get(instId)?.joining) await new Promise(setImmediate)
  expect(await interrupt()).toMatchObject({ code: 0 })
  // The interrupted request ends without an error. That nothing was finished shows in the step,
  // which is still 50.
  expect(await finishing).toMatchObject({ code: 0 })
  expect(service.service.store.projects.get(instId)).toMatchObject({ step: 50 })

  service.service.settings.joiningTime = 0
  expect(await finish()).toMatchObject({ code: 0 })
  expect(service.service.store.projects.get(instId)).toMatchObject({ step: 60 })
  const groups = (await service.call(`${files}/list`, { instId }, editor)).data
  const whole = groups.find(group => group.currentNodeIndex === 50)!.files[0]
  // In the name the slash has become a hyphen, while the text below keeps it.
  expect(whole.fileName).toBe('南湖路-北湖路改造工程-投标文件.docx')
  const text = (await textOf(whole.fileId)).join('\n')
  for (const part of texts) expect(text).toContain(part.join('\n'))
  expect(text).toContain('工程名称：南湖路/北湖路改造工程')
  expect(text).not.toContain('{{')
  // Once the step is done, neither an interruption nor a second finishing is accepted.
  expect(await interrupt()).toMatchObject({ code: 1001, message: '标书已整合完成，无法取消' })
  expect(await finish()).toMatchObject({ code: 1001 })
})

it('keeps offering a bid that its reviewer has returned until a part is corrected, and offers the new one once that is finished', async () => {
  const { store, transaction } = service.service
  // Gives the file ids of the whole bid, or undefined if the list has no group for step 50.
  const wholes = async () => (await service.call(`${files}/list`, { instId }, editor)).data.find(group => group.currentNodeIndex === 50)?.files.map(({ fileId }) => fileId)
  const rejected = await wholes()
  expect(rejected).toHaveLength(1)
  // Puts the project back to step 50 directly in the store, in place of a reviewer's request.
  transaction(() => store.projects.patch(instId, { step: 50 }))
  const [{ id: splitId }] = await splits()
  expect(await wholes()).toEqual(rejected)
  const { entId, userId } = store.projects.get(instId)!
  const newFile = transaction(() => service.service.files.add(writeDocx(['更正']), '函.docx', { entId, userId }))
  await service.call(`${editing}/doc_split_file_change`, { instId, splitId, newFile }, editor)
  // After a part was replaced, the former bid no longer matches its documents and is no longer
  // listed.
  expect(await wholes()).toBe(undefined)
  await service.call(`${editing}/doc_build_finish`, { instId }, editor)
  const [whole] = (await wholes())!
  expect(await textOf(whole)).toContain('更正')
})
