// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { defineComponent, h, nextTick, reactive, ref, shallowRef, toRef } from 'vue'
import { storedFiles, type UploadFileItem } from './files'
import { sendFile, UploadError } from './send-file'
import { useUpload } from './useUpload'
import { useUploadBase } from './useUploadBase'
import { useUploading } from './useUploading'

vi.mock('./send-file', async load => ({ ...await load<object>(), sendFile: vi.fn(), tellFailure: vi.fn() }))

type Sent = (answer: UploadFileItem | Error) => Promise<void>
let sent: Sent[]
beforeEach(() => {
  sent = []
  vi.mocked(sendFile).mockImplementation(() => new Promise((resolve, reject) => sent.push(async (answer) => {
    if (answer instanceof Error) reject(answer)
    else resolve(answer as Awaited<ReturnType<typeof sendFile>>)
    await new Promise(resolve => setTimeout(resolve))
  })))
})

/** An owner that binds the value as the given function makes it, and redraws when `redraw` changes. */
function own(kind: 'list' | 'base' | 'single', bind: (value: UploadFileItem[] | undefined) => UploadFileItem[] | undefined = value => value, order = {}) {
  const [value, redraw, record] = [ref<UploadFileItem[]>(), ref(0), ref(1)]
  const pick = shallowRef<(...names: string[]) => void>(() => {})
  const report = (files: UploadFileItem[]) => {
    value.value = files
  }
  const Field = defineComponent({
    props: { value: { type: Array<UploadFileItem> }, redraw: Number },
    setup(props) {
      const settings = reactive({ value: toRef(props, 'value'), auto: true, limit: kind === 'single' ? 1 : 5, ...order })
      if (kind === 'list') {
        const { pick: take } = useUpload(settings, (event, ...[value]) => {
          if (event === 'input') report(value as UploadFileItem[])
        })
        pick.value = (...names) => take(names.map(name => new File(['x'], name)))
      } else {
        const { upload } = useUploadBase(settings, report, { storedOnly: kind === 'single' })
        pick.value = (...names) => names.forEach(name => void upload(new File(['x'], name)))
      }
      return () => null
    },
  })
  let uploading!: ReturnType<typeof useUploading>
  mount(defineComponent(() => {
    uploading = useUploading(record)
    return () => h(Field, { value: bind(value.value), redraw: redraw.value })
  }))
  const names = () => storedFiles(value.value).map(file => file.fileName)
  return { value, redraw, record, uploading, names, pick: (...names: string[]) => pick.value(...names) }
}

const stored = (fileId: number, fileName: string) => ({ fileId, fileName, url: `/${fileId}` })

it.each(['list', 'base', 'single'] as const)('%s: a file survives redraws, and never reaches the next record', async (kind) => {
  const owner = own(kind, value => value ?? [])
  owner.pick('a.pdf')
  owner.redraw.value++
  await nextTick()
  expect(owner.uploading.value).toBe(true)
  await sent[0]!(stored(1, 'a.pdf'))
  expect([owner.names(), owner.uploading.value]).toEqual([['a.pdf'], false])

  owner.value.value = undefined
  await nextTick()
  owner.pick('b.pdf')
  owner.record.value++
  owner.value.value = undefined
  await sent[1]!(stored(2, 'b.pdf'))
  expect([owner.names(), owner.uploading.value]).toEqual([[], false])
})

it.each(['list', 'base'] as const)('%s: what the owner takes out stays out, and what is on its way arrives', async (kind) => {
  const owner = own(kind)
  owner.value.value = [stored(1, 'a.pdf'), stored(2, 'b.pdf')]
  await nextTick()
  owner.pick('c.pdf')
  await nextTick()
  owner.value.value.splice(owner.value.value.findIndex(file => file.fileId === 1), 1)
  await nextTick()
  await sent[0]!(stored(3, 'c.pdf'))
  expect(owner.names()).toEqual(['c.pdf', 'b.pdf'])
})

it.each([
  ['list', { inOrder: true }, ['a.jpg', 'b.jpg', 'c.jpg', 'a.jpg']],
  ['base', { inOrder: true }, ['a.jpg', 'b.jpg', 'c.jpg', 'a(2).jpg']],
  ['base', { lasting: true }, ['a(2).jpg', 'c.jpg', 'b.jpg', 'a.jpg']],
  ['base', {}, ['c.jpg', 'b.jpg', 'a.jpg']],
  ['list', { dragSort: true }, ['b.jpg', 'c.jpg', 'a.jpg', 'a.jpg']],
] as const)('%s %o: new files stand where they belong', async (kind, order, names) => {
  const owner = own(kind, undefined, order)
  owner.value.value = [stored(1, 'a.jpg')]
  await nextTick()
  owner.pick('b.jpg', 'c.jpg', 'a.jpg')
  for (const [at, [, { file }]] of vi.mocked(sendFile).mock.calls.slice(-3).entries()) await sent[at]!(stored(at + 2, (file as File).name))
  expect(owner.names()).toEqual(names)
})

it.each([new UploadError('空间不足', 1), new TypeError('Invalid URL')])('ends an upload whatever went wrong: %s', async (failure) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  for (const kind of ['list', 'base', 'single'] as const) {
    const owner = own(kind)
    owner.pick('a.pdf')
    await sent.at(-1)!(failure)
    expect([owner.value.value ?? [], owner.uploading.value]).toEqual([[], false])
  }
})
