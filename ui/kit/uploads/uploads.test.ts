// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { defineComponent, h, nextTick, reactive, ref, shallowRef, toRef } from 'vue'
import { storedFiles, type UploadFileItem } from './files'
import { sendFile, UploadError } from './send-file'
import { useUpload } from './useUpload'
import { useUploadBase } from './useUploadBase'
import { useUploading } from './useUploading'

// Only the sending and the telling are replaced. `UploadError` and `uploadErrorOf` stay real, so
// failures take the same shape here as in use.
vi.mock('./send-file', async load => ({ ...await load<object>(), sendFile: vi.fn(), tellFailure: vi.fn() }))

/**
 * Settles one upload that is on its way: an `Error` makes it fail, anything else is the service's
 * answer.
 */
type Sent = (answer: UploadFileItem | Error) => Promise<void>
let sent: Sent[]
beforeEach(() => {
  sent = []
  // The executor runs at once, so `sent` has its entry as soon as `sendFile` returns, in the order
  // of the calls.
  vi.mocked(sendFile).mockImplementation(() => new Promise((resolve, reject) => sent.push(async (answer) => {
    if (answer instanceof Error) reject(answer)
    else resolve(answer as Awaited<ReturnType<typeof sendFile>>)
    // A timer fires only after the promise callbacks that are already queued, so the field has
    // dealt with the answer when the test goes on.
    await new Promise(resolve => setTimeout(resolve))
  })))
})

/**
 * Equal arguments make two objects that `isSameFile` takes for one file; another size makes
 * another file of the same name.
 */
const fileOf = (name: string, size = 1, lastModified = 1) => new File(['x'.repeat(size)], name, { lastModified })

/** A component that binds what `bind` makes of the reported value, and is drawn again when `redraw` changes. */
function own(kind: 'list' | 'base' | 'single', bind: (value: UploadFileItem[] | undefined) => UploadFileItem[] | undefined = value => value, order = {}) {
  const [value, redraw, record] = [ref<UploadFileItem[]>(), ref(0), ref(1)]
  const pick = shallowRef<(files: File[]) => void>(() => {})
  const report = (files: UploadFileItem[]) => {
    value.value = files
  }
  const Field = defineComponent({
    props: { value: { type: Array<UploadFileItem> }, redraw: Number },
    setup(props) {
      // `reactive` unwraps the ref, so `settings.value` follows the prop through every redraw.
      // `order` comes last and may override the limit.
      const settings = reactive({ value: toRef(props, 'value'), auto: true, limit: kind === 'single' ? 1 : 5, ...order })
      if (kind === 'list') {
        const { pick: take } = useUpload(settings, (event, ...[value]) => {
          if (event === 'input') report(value as UploadFileItem[])
        })
        pick.value = take
      } else {
        const { pick: take } = useUploadBase(settings, report, { storedOnly: kind === 'single' })
        pick.value = take
      }
      return () => null
    },
  })
  let uploading!: ReturnType<typeof useUploading>
  mount(defineComponent(() => {
    uploading = useUploading(record)
    // Reading both refs here makes the owner draw again, and call `bind` again, when either
    // changes.
    return () => h(Field, { value: bind(value.value), redraw: redraw.value })
  }))
  // Leaves out files that are still on their way, which have neither an address nor an id above
  // zero.
  const names = () => storedFiles(value.value).map(file => file.fileName)
  return { value, redraw, record, uploading, names, pick: (...files: (string | File)[]) => pick.value(files.map(file => typeof file === 'string' ? fileOf(file) : file)) }
}

const stored = (fileId: number, fileName: string) => ({ fileId, fileName, url: `/${fileId}` })

// While nothing is reported, `value ?? []` is a new array at each drawing. The file on its way
// must outlive that change of the prop, but not a change of the record.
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
  // The answer for b.pdf comes after the record has changed, so it must not show up in the new
  // record's value.
  await sent[1]!(stored(2, 'b.pdf'))
  expect([owner.names(), owner.uploading.value]).toEqual([[], false])
})

it.each(['list', 'base'] as const)('%s: what the owner takes out stays out, and what is on its way arrives', async (kind) => {
  const owner = own(kind)
  owner.value.value = [stored(1, 'a.pdf'), stored(2, 'b.pdf')]
  await nextTick()
  owner.pick('c.pdf')
  await nextTick()
  // Changes the owner's array in place instead of binding a new one. The file is found by its id,
  // as its place may shift once c.pdf is picked.
  owner.value.value.splice(owner.value.value.findIndex(file => file.fileId === 1), 1)
  await nextTick()
  await sent[0]!(stored(3, 'c.pdf'))
  expect(owner.names()).toEqual(['c.pdf', 'b.pdf'])
})

// Each case starts with a.jpg and adds b, c and another a.jpg. With `inOrder` the new ones follow
// in the order picked; with `lasting` the latest comes first. The "base" kind renames the second
// a.jpg under either, and without options ends up with a single one.
it.each([
  ['list', { inOrder: true }, ['a.jpg', 'b.jpg', 'c.jpg', 'a.jpg']],
  ['base', { inOrder: true }, ['a.jpg', 'b.jpg', 'c.jpg', 'a(2).jpg']],
  ['base', { lasting: true }, ['a(2).jpg', 'c.jpg', 'b.jpg', 'a.jpg']],
  ['base', {}, ['c.jpg', 'b.jpg', 'a.jpg']],
  ['list', { dragSort: true }, ['b.jpg', 'c.jpg', 'a.jpg', 'a.jpg']],
] as const)('%s: puts new files at the places that %o asks for', async (kind, order, names) => {
  const owner = own(kind, undefined, order)
  owner.value.value = [stored(1, 'a.jpg')]
  await nextTick()
  owner.pick('b.jpg', 'c.jpg', 'a.jpg')
  // The mock may still hold calls of earlier cases while `sent` starts anew, so the last three
  // calls belong to `sent[0]` to `sent[2]`. The answer repeats the name that was sent, which may
  // be a(2).jpg instead of a.jpg.
  for (const [at, [, { file }]] of vi.mocked(sendFile).mock.calls.slice(-3).entries()) await sent[at]!(stored(at + 2, (file as File).name))
  expect(owner.names()).toEqual(names)
})

it('with `lasting`, doesn\'t send a file again that is still on its way, but does send another one of the same name', async () => {
  const owner = own('base', undefined, { lasting: true })
  owner.pick('a.jpg')
  owner.pick('a.jpg')
  owner.pick(fileOf('a.jpg', 2))
  // Two uploads are expected for three picks: the second pick equals the first, and the third
  // differs in size.
  for (const [at, answer] of sent.entries()) await answer(stored(at + 1, ['a.jpg', 'a(2).jpg'][at]!))
  expect(owner.names()).toEqual(['a(2).jpg', 'a.jpg'])
  owner.pick('a.jpg')
  // Once the first a.jpg is stored, the same file may be sent again, which makes the third upload.
  expect(sent).toHaveLength(3)
})

/** Pages of two papers that have the same names, known by their sizes. */
const [a1, a2, a3, a4, b1, b2, b3] = [11, 12, 13, 14, 21, 22, 23].map(size => fileOf(`${size % 10}.jpg`, size))
/**
 * Both exceed the limit of 0.001 MB set below, about 1049 bytes, and are refused before any
 * sending; the pages of 11 to 23 bytes pass.
 */
const [tooLarge, another] = [fileOf('2.jpg', 2000), fileOf('2.jpg', 3000)]

// Each case gives the first selection, the sizes whose upload fails, the later selections and the
// ids expected, which equal the sizes. With a2 and a4, `lacking` finds no refused page for 4.jpg,
// so it takes the selection for another paper: a2 doesn't replace the refused 2.jpg, and both go
// to the end as 11, 13, 12, 14.
it.each([
  ['all again', [a1, a2, a3, a4], [12, 13], [[a1, a2, a3, a4]], [11, 12, 13, 14]],
  ['the missing ones', [a1, a2, a3, a4], [12, 14], [[a4], [a2]], [11, 12, 13, 14]],
  ['a smaller one', [a1, tooLarge, a3], [], [[a2]], [11, 12, 13]],
  ['all, with a smaller one', [a1, tooLarge, a3], [], [[a1, a2, a3]], [11, 12, 13]],
  ['a smaller one with a new one', [a1, tooLarge, a3], [], [[a2, a4]], [11, 13, 12, 14]],
  ['another paper, then the first again', [a1, tooLarge, a3], [], [[b1, b2, b3], [a1, a2, a3]], [11, 12, 13, 21, 22, 23]],
  ['another paper, then that again', [a1, tooLarge, a3], [], [[b1, another, b3], [b1, b2, b3]], [11, 13, 21, 22, 23]],
  ['one twice', [a1, a2], [], [[a1]], [11, 12, 11]],
])('puts each page of a paper at its place when the user, after a failed upload, picks %s', async (_, first, lost, later, pages) => {
  for (const kind of ['list', 'base'] as const) {
    const owner = own(kind, undefined, { inOrder: true, limit: 50, limitSize: 0.001 })
    const pick = async (files: File[], lost: number[] = []) => {
      sent = []
      // Cleared together with `sent`, so that a call and its entry there share one index.
      vi.mocked(sendFile).mockClear()
      owner.pick(...files)
      // Goes by the calls, not by the picked files, since refused files and pages that the list
      // already has are never sent.
      for (const [at, [, { file }]] of vi.mocked(sendFile).mock.calls.entries()) {
        const { size, name } = file as File
        await sent[at]!(lost.includes(size) ? new UploadError('上传失败') : stored(size, name))
      }
    }
    const there = () => storedFiles(owner.value.value).map(file => file.fileId)
    await pick(first, lost)
    for (const files of later) await pick(files)
    expect(there()).toEqual(pages)

    await pick([b1], [21])
    owner.value.value = []
    owner.record.value++
    await nextTick()
    // The failed b1 must be forgotten with the old record. Were it still remembered, `put` would
    // place it ahead of b2, giving 21, 22.
    await pick([b2, b1])
    expect(there()).toEqual([22, 21])
  }
})

it.each([new UploadError('空间不足', 1), new TypeError('Invalid URL')])('ends an upload whatever went wrong: %s', async (failure) => {
  // `uploadErrorOf` logs a failure that is no `UploadError`, such as the `TypeError` here.
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  for (const kind of ['list', 'base', 'single'] as const) {
    const owner = own(kind)
    owner.pick('a.pdf')
    // `sent` grows over the three kinds within this one test, so the last entry is the current
    // owner's.
    await sent.at(-1)!(failure)
    expect([owner.value.value ?? [], owner.uploading.value]).toEqual([[], false])
  }
})
