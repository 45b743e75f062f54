import { link, readdir, rename, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { Readable } from 'node:stream'
import { afterAll, beforeAll, expect, it, vi } from 'vitest'
import { readSample } from '../../samples/files'
import { startTestService, type TestService } from '../../testing'

const upload = '/lh-comp/uws/ent/upload/img/single'
const preview = '/lh-comp/uws/ossctr/file_auth/do_file_obj_preview'

const held = vi.hoisted(() => ({ tries: 0 }))
vi.mock('node:fs', async (original) => {
  const fs = await original<typeof import('node:fs')>()
  const renameSync: typeof fs.renameSync = (from, to) => {
    if (held.tries-- > 0) throw Object.assign(new Error('operation not permitted'), { code: 'EPERM' })
    fs.renameSync(from, to)
  }
  return { ...fs, renameSync }
})

let service: TestService
let token: string
let stranger: string
beforeAll(async () => {
  service = await startTestService()
  token = await service.signIn('13800000001')
  stranger = await service.signIn('13800000002')
})
afterAll(() => service.stop())

async function store(name: string, content = '0123456789') {
  const { code, data } = await service.upload(upload, name, content, token)
  expect(code).toBe(0)
  return data
}

it('keeps a file under its id and gives it back under its own name', async () => {
  const file = await store('../../投标 文件(终稿).docx')
  expect(file).toMatchObject({ fileName: '投标 文件(终稿).docx', byteSize: 10 })
  expect(file.url).toMatch(/\.docx$/)

  const response = await fetch(`${file.url}&isDownload=1`)
  const disposition = response.headers.get('content-disposition')!
  expect(disposition).toMatch(/^attachment; /)
  expect(decodeURIComponent(disposition.split(`''`)[1])).toBe('投标 文件(终稿).docx')
  expect(await response.text()).toBe('0123456789')
  expect(await readdir(join(service.folder, 'files'))).toContain(String(file.fileId))
})

it('stores a file although a virus scanner holds it for a moment', async () => {
  held.tries = 5
  expect(await (await fetch((await store('扫描.pdf')).url)).text()).toBe('0123456789')
})

it('takes an uploaded file also from the form field "files", and refuses one without a name', async () => {
  const send = async (part: string, name: string) => {
    const content = `--x\r\nContent-Disposition: form-data; name="${part}"${name}\r\nContent-Type: application/octet-stream\r\n\r\n1\r\n--x--\r\n`
    const headers = { 'Access-Token': token, 'Content-Type': 'multipart/form-data; boundary=x' }
    return await (await fetch(service.address + upload, { method: 'POST', headers, body: content })).json()
  }
  expect(await send('files', '; filename="a.png"')).toMatchObject({ code: 0, data: { fileName: 'a.png' } })
  for (const name of ['; filename=""', '']) expect(await send('file', name)).toMatchObject({ code: 1001, message: '文件名不能为空' })
})

it('lets browsers show pictures, PDF files and videos themselves, and nothing else', async () => {
  const places = { 'a.PNG': 'inline', 'a.pdf': 'inline', 'a.mp4': 'inline', 'a.svg': 'inline', 'a.html': 'attachment', 'a': 'attachment' }
  for (const [name, place] of Object.entries(places)) {
    const response = await fetch((await store(name)).url)
    expect(response.headers.get('content-disposition'), name).toMatch(place)
  }
})

it.each([
  ['bytes=2-4', 206, '234', 'bytes 2-4/10'],
  ['bytes=7-', 206, '789', 'bytes 7-9/10'],
  ['bytes=-2', 206, '89', 'bytes 8-9/10'],
  ['bytes=8-99', 206, '89', 'bytes 8-9/10'],
  ['bytes=10-', 416, '', 'bytes */10'],
  ['lines=1-2', 200, '0123456789', null],
])('answers a request for the part "%s" of a file with the status %i', async (range, status, body, contentRange) => {
  const { url } = await store('a.mp4')
  const response = await fetch(url, { headers: { Range: range } })
  expect([response.status, await response.text(), response.headers.get('content-range')]).toEqual([status, body, contentRange])
})

it('opens a file only to its owner, or with its key', async () => {
  const file = await store('a.pdf')
  expect((await fetch(file.url.replace(/k=./, 'k=x'))).status).toBe(404)
  expect((await fetch(`${service.address}/files/..%2Frecords.db?k=`)).status).toBe(404)

  const { fileId } = file
  expect(await service.call(preview, { fileObj: { fileId } }, token)).toMatchObject({ code: 0, data: file.url })
  expect(await service.call(preview, { fileObj: { fileId } }, stranger)).toMatchObject({ code: 1001 })
  expect(await service.call(preview, { fileObj: { url: file.url } }, stranger)).toMatchObject({ code: 0, data: file.url })
})

it('refuses a file beyond the owner\'s storage limit, and a request that only claims to hold a file', async () => {
  const { settings } = service.service
  const { storageLimit } = settings
  settings.storageLimit = 100
  expect(await service.upload(upload, 'large.zip', 'x'.repeat(101), token)).toMatchObject({ code: 22002 })
  settings.storageLimit = storageLimit
  expect(await readdir(join(service.folder, 'files/incoming'))).toEqual([])

  const forged = { file: { path: join(service.folder, 'records.db'), fileName: 'a.txt', byteSize: 1, sha256: '' } }
  const response = await fetch(service.address + upload, {
    method: 'POST', headers: { 'Content-Type': 'application/json', 'Access-Token': token }, body: JSON.stringify({ data: forged }),
  })
  expect(await response.json()).toMatchObject({ code: 1001 })
})

it('refuses a file that is too large for one upload, and a request that can\'t be read', async () => {
  const small = await startTestService({ samples: false, settings: { uploadLimit: 100 } })
  expect(await small.upload(upload, 'large.zip', 'x'.repeat(200_000))).toMatchObject({ code: 1001, message: '上传的内容过大' })
  expect(await readdir(join(small.folder, 'files/incoming'))).toEqual([])
  const broken = await fetch(small.address + upload, { method: 'POST', headers: { 'Content-Type': 'application/json' }, body: '{"data":' })
  expect([broken.status, await broken.json()]).toMatchObject([200, { code: 1001 }])
  await small.stop()
})

it('accepts only one file at the storage host for each permission', async () => {
  const { files, settings } = service.service
  // Files that the service makes itself take nothing of their owner's storage.
  service.service.transaction(() => files.add(Buffer.alloc(settings.storageLimit / 1024), '标书.docx', { userId: 1 }))
  settings.storageLimit /= 1024
  const { host, signature } = files.permit({ userId: 1 })
  const post = async () => {
    const form = new FormData()
    form.append('signature', signature)
    form.append('file', new Blob(['x']), '模板.docx')
    return (await fetch(host, { method: 'POST', body: form })).json()
  }
  expect(await post()).toMatchObject({ code: 0, data: { fileName: '模板.docx' } })
  expect(await post()).toMatchObject({ code: 1001 })
})

it('serves the updates of the client from their folder and from nowhere else', async () => {
  const feed = `${service.address}/lh-comp/pws/sysctr/appclt_vs/electron`
  expect((await fetch(`${feed}/latest.yml`)).status).toBe(404)
  await writeFile(join(service.folder, 'updates/latest.yml'), 'version: 1.0.1')
  expect(await (await fetch(`${feed}/latest.yml`)).text()).toBe('version: 1.0.1')
  expect((await fetch(`${feed}/..%2Frecords.db`)).status).toBe(404)
})

it('recognises the text of the sample business licence, and of no other picture', async () => {
  const read = '/lh-comp/uws/ocr_tool/do_corp_license_file_ocr'
  const licence = service.service.files.add(readSample('licence'), '营业执照.jpg', { userId: 1 })
  expect(await service.call(read, service.service.files.show(licence.fileId), token)).toMatchObject({ code: 0, data: { establishDate: '2011-03-18' } })
  expect(await service.call(read, await store('a.jpg'), token)).toMatchObject({ code: 1001, message: '未识别到营业执照信息，请手动填写' })
})

it('keeps nothing of a file that the disk has no room for, but reads its upload to the end', async () => {
  const { files, transaction } = service.service
  const folder = join(service.folder, 'files')
  const before = await readdir(folder)
  expect(() => transaction(() => {
    files.add(Buffer.from('first'), '一.txt')
    throw new Error('The disk is full')
  })).toThrow()
  expect(await readdir(folder)).toEqual(before)

  // Without its folder no file can be written, as on a full disk.
  await rename(join(folder, 'incoming'), join(folder, 'away'))
  const arriving = Readable.from(Array.from({ length: 100 }, () => Buffer.alloc(100_000)))
  await expect(files.receive(arriving, 'a.zip')).rejects.toThrow('ENOENT')
  expect(arriving.readableEnded).toBe(true)
  const log = vi.spyOn(console, 'error').mockReturnValue()
  expect(await service.upload(upload, 'a.txt', '1', token)).toMatchObject({ code: 801 })
  log.mockRestore()
  await rename(join(folder, 'away'), join(folder, 'incoming'))
})

it('storing a new file doesn\'t change an older one, although a copy that was undone before a restart had the same number', async () => {
  const { files, nextId } = service.service
  const { fileId } = files.add(Buffer.from('original'), '原件.txt')
  const left = nextId() + 1
  await link(join(service.folder, 'files', String(fileId)), join(service.folder, 'files', String(left)))
  expect(files.add(Buffer.from('new'), '新文件.txt').fileId).toBe(left)
  expect(String(await files.read(fileId))).toBe('original')
})
