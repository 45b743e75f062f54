import { ElMessage } from 'element-plus'
import { cloneDeep, isEqual } from 'lodash-es'
import { ref, watch } from 'vue'
import type { StoredFile, UploadPermission } from '@/contract/files'
import { baseURL } from '@/ui/core/settings'
import { checkFile } from './check-file'
import type { UploadFileItem } from './files'
import { useLocalUrls } from './parts/useLocalUrls'
import { pickedPages } from './picked-pages'
import { post, sendFile, tellFailure, UploadError, uploadErrorOf } from './send-file'
import { reportUploads } from './useUploading'

export interface UploadProps {
  value?: UploadFileItem[]
  /** Service path that takes the files. */
  url?: string
  /** Asks `url` for the right to send files to the storage host itself. */
  policy?: boolean
  accept?: string
  /** MB; 0 is no limit. */
  limitSize?: number
  /** How many files the list may hold. */
  limit?: number
  /** The files are pages of one paper: new ones come last. */
  inOrder?: boolean
  /** Rows can be dragged to another place. */
  dragSort?: boolean
  /** Send each file as soon as it is picked, instead of waiting for the owner. */
  auto?: boolean
  token?: boolean
  otherHeaders?: Record<string, string>
  params?: Record<string, unknown>
}

export interface UploadEntry extends UploadFileItem {
  /** A number below zero. A picked file has it as its `fileId` until it is stored, which tells it from stored ones. */
  uid: number
  /** Whether the file came with the value, and wasn't picked here. */
  _old?: boolean
  /** How much of a picked file has been sent; 100 once it is stored. */
  percentage?: number
  /** Local address of a picked picture, to show it without a download. */
  previewUrl?: string
  raw?: File
  /** Whether sending has begun. */
  started?: boolean
}

export interface UploadEvents {
  start: []
  done: []
  success: [file: StoredFile & { name: string }, files: UploadEntry[]]
  change: [value: UploadFileItem[]]
  input: [value: UploadFileItem[]]
  'update:value': [value: UploadFileItem[]]
}

const fields = ['fileId', 'fileName', 'url', 'urlPath', 'byteSize', 'bsiName', 'chnlCfgId', 'power'] as const

const idOf = (file: UploadFileItem) => file.fileId || file.url
const isSending = (file: UploadEntry) => Boolean(file.started) && file.percentage !== 100

let lastUid = 0

/** The list of an upload field: what came with the value, what was picked, and the way of each file to the store. */
export function useUpload(props: UploadProps, emit: <Event extends keyof UploadEvents>(event: Event, ...payload: UploadEvents[Event]) => void) {
  const uploadFiles = ref<UploadEntry[]>([])
  const startUploading = ref(false)
  const localUrl = useLocalUrls()
  const pages = pickedPages<number>(uid => uploadFiles.value.findIndex(file => file.uid === uid))
  /** The value that was last reported or taken over. When the owner binds it again, nothing has changed. */
  let known: UploadFileItem[] = []

  // A form's field without a value holds an empty text.
  watch(() => props.value || [], (value) => {
    if (isEqual(value, known)) return
    pages.forget()
    const entries = uploadFiles.value
    // The owner may change its list while files are on their way. If nothing of the former list is left, it belongs to another record.
    const sameRecord = value.some(file => known.some(before => idOf(before) === idOf(file)))
    if (!sameRecord) startUploading.value = false
    known = cloneDeep(value)
    const sending = sameRecord ? entries.filter(isSending) : []
    const there = known.map(file => entries.find(entry => entry.uid === file.fileId) ?? { ...file, uid: --lastUid, _old: true })
    uploadFiles.value = [...new Set(props.inOrder ? [...there, ...sending] : [...sending, ...there])]
  }, { immediate: true, deep: true })

  reportUploads({
    isSending: () => uploadFiles.value.some(isSending),
    drop() {
      pages.forget()
      startUploading.value = false
      uploadFiles.value = uploadFiles.value.filter(file => !isSending(file))
    },
  })

  function report() {
    const ready = props.auto ? uploadFiles.value.filter(file => file._old || file.percentage === 100) : uploadFiles.value
    known = ready.map(file => Object.fromEntries(fields.map(field => [field, file[field] || ''])))
    if (!known.length) startUploading.value = false
    const value = cloneDeep(known)
    emit('change', value)
    emit('input', value)
    emit('update:value', value)
  }

  /** A selection that doesn't fit is refused as a whole. */
  function pick(files: File[]) {
    const wanted = props.inOrder ? pages.lacking(files) : files.map(file => ({ file, selection: files }))
    if (uploadFiles.value.length + wanted.length > (props.limit ?? Infinity)) {
      return void ElMessage.warning(`最多上传${props.limit}个文件，请重新选择`)
    }
    // Each file is put on top of the list, so they are added from the last to the first to keep their order.
    for (const page of props.dragSort ? wanted.toReversed() : wanted) {
      const raw = page.file
      const uid = --lastUid
      const entry = { uid, fileId: uid, fileName: raw.name, byteSize: raw.size, previewUrl: localUrl(raw), raw, percentage: 0 }
      uploadFiles.value.splice(props.inOrder ? pages.put(page, uid) : 0, 0, entry)
      report()
      if (props.auto) void send(uploadFiles.value.find(file => file.uid === uid)!, raw, files.length > 1)
    }
  }

  async function send(entry: UploadEntry, file: File, several: boolean) {
    if (!checkFile(file, props, several)) return lose(entry, true)
    entry.started = true
    emit('start')
    let stored: StoredFile
    try {
      stored = await transfer(file, percent => entry.percentage = percent)
    } catch (failure) {
      const error = uploadErrorOf(failure)
      if (error.code !== undefined) emit('done')
      lose(entry)
      return tellFailure(error)
    }
    emit('done')
    if (!uploadFiles.value.includes(entry)) return
    Object.assign(entry, stored, { byteSize: file.size, percentage: 100 })
    emit('success', { ...stored, name: file.name }, uploadFiles.value.filter(file => file.raw))
    report()
  }

  async function transfer(file: File, onProgress: (percent: number) => void) {
    const address = baseURL + (props.url ?? '')
    const options = { token: props.token, headers: props.otherHeaders }
    if (!props.policy) return sendFile(address, { file, ...props.params }, { ...options, onProgress })

    const { code, message, data } = await post<UploadPermission | undefined>(address, { data: { fileName: file.name, fileSize: file.size } }, options)
    if (!data) throw new UploadError(message || '上传失败', code)
    const { host, key, policy, accessid, callback, signature } = data
    const leave = { name: file.name, key, policy, OSSAccessKeyId: accessid, success_action_status: '200', callback, signature }
    return sendFile(host, { ...leave, file, ...props.params }, { ...options, onProgress })
  }

  function lose(entry: UploadEntry, refused?: boolean) {
    pages.lose(entry.uid, refused)
    deleteItem(entry)
  }

  function deleteItem(entry: UploadEntry) {
    const place = uploadFiles.value.indexOf(entry)
    if (place < 0) return
    uploadFiles.value.splice(place, 1)
    report()
  }

  function reorderTheOrder(files: UploadEntry[]) {
    uploadFiles.value = files
    report()
  }

  function startManualUpload() {
    startUploading.value = true
    const waiting = uploadFiles.value.filter(entry => entry.raw && !entry.started)
    for (const entry of waiting) void send(entry, entry.raw!, waiting.length > 1)
  }

  return { uploadFiles, startUploading, pick, deleteItem, reorderTheOrder, startManualUpload }
}
