/*
 * Keeps the list of an upload control and takes picked files from the checks through the transfer
 * to the events for the owner. Each file gets an entry in `uploadFiles` before it is sent, and
 * whether that entry is still there afterwards decides if the answer counts. Removing an entry is
 * therefore enough to make its upload irrelevant, though the request runs on.
 */
import { ElMessage } from 'element-plus'
import { cloneDeep, isEqual } from 'lodash-es'
import { computed, ref, watch } from 'vue'
import { checkFile, suffixOf } from '../../uploads/check-file'
import { useLocalUrls } from '../../uploads/parts/useLocalUrls'
import { tellUntilSeen, uploadErrorOf, type UploadError } from '../../uploads/send-file'
import { reportUploads } from '../../uploads/useUploading'
import { useValue, type ValueEvents } from '../../useValue'
import type { ReplyRecord, UploadListEntry } from './entry'
import { isListed } from './pictures'
import type { VmoUploadProps } from './props'
import { readDuration } from './read-duration'
import { transfer, type TransferProps } from './transfer'

export type VmoUploadEvents = ValueEvents<string> & {
  'update:fileName': [name: string]
  'start': []
  'done': []
  'success': [record: ReplyRecord, files: UploadListEntry[]]
  'error': [failure: UploadError, file: UploadListEntry]
  'remove': [file?: UploadListEntry | number]
  'move': []
  'exceed': [files: File[]]
  'video-load': [video: { duration: number, file: File }]
}

type Props = VmoUploadProps & TransferProps & Required<Pick<VmoUploadProps, 'limit' | 'videoSuffixs'>>
/**
 * Ties each event's name to its own payload, so a wrong argument fails to compile.
 */
type Emit = <Event extends keyof VmoUploadEvents>(event: Event, ...payload: VmoUploadEvents[Event]) => void

const isSending = (file: UploadListEntry) => file.status === 'uploading'

/** The files of an upload control, and for "single-picture" and "single-file" the address and name of that one file. */
export function useUploadList(props: Props, emit: Emit) {
  const uploadFiles = ref<UploadListEntry[]>([])
  const currentValue = useValue(props, emit)
  const currentFileName = ref('')
  const localUrl = useLocalUrls()
  const single = computed(() => props.listType === 'single-picture' || props.listType === 'single-file')
  const sending = computed(() => uploadFiles.value.findLast(isSending))
  let entries = 0
  /** The address that was last reported to the owner. If another one is bound, it belongs to another record. */
  let reported: string | undefined

  // Cuts off what follows the last question mark: "a.pdf?v=2" is shown as "a.pdf".
  watch(() => props.fileName, (name = '') => {
    currentFileName.value = name.replace(/\?[^?]*$/, '')
  }, { immediate: true })
  // The copy lets a change inside the same array be noticed and compared with what was there
  // before. An equal list is ignored, since taking it again would throw out files picked
  // meanwhile.
  watch(() => cloneDeep(props.fileList ?? []), (files, before) => {
    if (isEqual(files, before)) return
    uploadFiles.value = files.map(file => ({ ...file, name: file.name ?? '', uid: ++entries, status: 'success', percentage: 100, _old: true }))
  }, { immediate: true })
  // An address that `show` has just reported comes back through the binding and must not stop an
  // upload; any other value means that running uploads belong to a former record.
  watch(() => props.value, (value) => {
    if (single.value && value !== reported) drop()
  })

  function drop() {
    uploadFiles.value = uploadFiles.value.filter(file => !isSending(file))
  }
  reportUploads({ isSending: () => sending.value !== undefined, drop })

  // Stores the address in `reported` for the watcher on `value`. The name displayed is the picked
  // one, while the owner hears the one it was sent under; they differ with `fixFileName`.
  function show(url: string, name: string, sentAs = name) {
    reported = url
    currentValue.value = url
    currentFileName.value = name
    emit('update:fileName', sentAs)
  }

  /** A single file gives way to the next; a selection that a list has no room for is refused as a whole. */
  function pick(files: File[]) {
    // With a limit of 3 and two files listed, picking two more makes 4, so neither is sent. A
    // single file skips this count, as it replaces the one before.
    if (single.value) files = files.slice(0, 1)
    else if (uploadFiles.value.length + files.length > props.limit) return emit('exceed', files)
    for (const file of files) if (isAccepted(file, files.length > 1)) void upload(file)
  }

  function isAccepted(file: File, several: boolean): boolean {
    // Kind first, size last: a file that can't be compressed is refused for that reason, even if
    // it is too large as well.
    if (!checkFile(file, { accept: props.accept }, several)) return false
    if (props.compress && !isListed(file, props.compressAccept)) {
      ElMessage.warning('上传的文件不支持压缩！')
      return false
    }
    return checkFile(file, { limitSize: props.limitSize }, several)
  }

  async function upload(file: File) {
    // Only an unfinished predecessor goes now. A finished one stays until the new file has
    // arrived, so a failure leaves it in place.
    if (single.value) drop()
    const picture = props.listType === 'picture-card' || props.listType === 'picture'
    uploadFiles.value.push({ uid: ++entries, name: file.name, url: picture ? localUrl(file) : undefined, status: 'uploading', percentage: 0 })
    // Read back from the list to get Vue's reactive proxy. Changes to the plain object that was
    // pushed would not reach the screen.
    const entry = uploadFiles.value.at(-1)!
    emit('start')
    if (props.videoDuration && props.videoSuffixs.includes(suffixOf(file.name))) {
      readDuration(file, duration => emit('video-load', { duration, file }))
    }

    let record: ReplyRecord
    try {
      record = await transfer(file, props, percent => entry.percentage = percent)
    } catch (failure) {
      return fail(entry, uploadErrorOf(failure))
    }
    // Goes out even if the entry was dropped meanwhile; all that follows is only for a file still
    // in the list.
    emit('done')
    if (!uploadFiles.value.includes(entry)) return
    Object.assign(entry, { status: 'success', percentage: 100, response: record })
    if (single.value) uploadFiles.value = [entry]
    // Runs for lists too, where the bound address becomes that of the file that finished last.
    show(record.url, file.name, record.name)
    emit('success', record, cloneDeep(uploadFiles.value))
  }

  function fail(entry: UploadListEntry, failure: UploadError) {
    // A failure without a code emits no `done`. A dropped file's failure ends here, without a
    // message or `error`.
    if (failure.code !== undefined) emit('done')
    if (!uploadFiles.value.includes(entry)) return
    uploadFiles.value = uploadFiles.value.filter(file => file !== entry)
    tellUntilSeen(failure.message)
    emit('error', failure, entry)
  }

  /** Removes a row, or the only file of "single-picture" and "single-file". For "multiple-picture" it only reports the place: the owner keeps that list. */
  function remove(file?: UploadListEntry | number) {
    // A number equals no entry, so it leaves this list as it is and only travels on with the
    // event.
    uploadFiles.value = file === undefined ? [] : uploadFiles.value.filter(each => each !== file)
    show('', '')
    emit('remove', file)
  }

  function reorder(file: UploadListEntry, direction: 'top' | 'bottom') {
    const place = uploadFiles.value.indexOf(file)
    uploadFiles.value.splice(place, 1)
    // Moving the first file up gives place -1, which `splice` would count from the end; 0 keeps it
    // first. Past the end, it simply appends.
    uploadFiles.value.splice(Math.max(0, direction === 'top' ? place - 1 : place + 1), 0, file)
    emit('move')
  }

  return { uploadFiles, currentValue, currentFileName, single, sending, pick, remove, reorder }
}
