import { ElMessage } from 'element-plus'
import { cloneDeep, isEqual, meanBy } from 'lodash-es'
import { computed, shallowReactive, shallowRef, watch } from 'vue'
import type { Id } from '@/contract/envelope'
import { baseURL } from '@/ui/core/settings'
import { checkFile, freeName, timeMadeName } from './check-file'
import { isStored, storedFiles, type UploadFileItem } from './files'
import { isSameFile, pickedPages, type WantedPage } from './picked-pages'
import { sendFile, tellFailure, UploadError, uploadErrorOf } from './send-file'
import { reportUploads } from './useUploading'

export interface UploadBaseProps {
  value?: UploadFileItem | UploadFileItem[]
  /** Service path that takes the file. */
  uploadUrl?: string
  /** Send the file under a name made from the clock. */
  fixFileName?: boolean
  /** 1 makes the value a single file, any other number a list. */
  limit?: number
  /** The files are pages of one paper: new ones come last, and none replaces another of the same name. */
  inOrder?: boolean
  /** Each file belongs to the stored record as soon as it is uploaded: none can be taken back or replaced. */
  lasting?: boolean
  /** Suffixes with their points, separated by commas; `pick` refuses others. */
  accept?: string
  /** MB; 0 is no limit. */
  limitSize?: number
  /** Names of further files of the same record, which new files must not get either. */
  taken?: readonly string[]
  header?: Record<string, string>
  token?: boolean
  /** The bid project and its step, which are sent along. */
  instId?: Id
  currentIndex?: number
  /** The kind of document, which is sent along. */
  code?: string
  /** Further form fields. */
  params?: Record<string, unknown>
}

interface Upload {
  file: File
  /** The stored file that this upload replaces: it comes back if the upload fails. */
  replaced: UploadFileItem[]
}

/**
 * Uploads files into a value of one file or a list of them. `report` is called at each change of a file, or with
 * `storedOnly` only with files that are stored.
 */
export function useUploadBase(props: UploadBaseProps, report: (files: UploadFileItem[]) => void, { storedOnly = false } = {}) {
  const files = shallowRef<UploadFileItem[]>([])
  /** The uploads on their way, by the name of their file, which is unique in a list. The outcome of an upload that isn't in this map any more is ignored. */
  const uploads = shallowReactive(new Map<string | undefined, Upload>())
  /** The names of files that are sent at the same time, kept until all uploads are over. */
  const together = shallowReactive(new Set<string | undefined>())
  const pages = pickedPages<string>(name => files.value.findIndex(file => file.fileName === name))
  /** The value that was last reported or taken over. When the owner binds it again, nothing has changed. */
  let known: UploadFileItem[] = []

  watch(() => props.value, (value) => {
    const given = [value ?? []].flat().filter(file => file.fileName || file.url)
    if (isEqual(given, known)) return
    pages.forget()
    known = cloneDeep(given)
    const names = new Set(known.filter(file => !isStored(file)).map(file => file.fileName))
    for (const name of uploads.keys()) if (!names.has(name)) uploads.delete(name)
    files.value = known.filter(file => isStored(file) || uploads.has(file.fileName))
  }, { immediate: true, deep: true })

  reportUploads({
    isSending: () => uploads.size > 0,
    drop() {
      pages.forget()
      uploads.clear()
      files.value = storedFiles(files.value)
    },
  })

  function change(changed: UploadFileItem[]) {
    files.value = changed
    const told = storedOnly ? storedFiles(changed) : changed
    if (isEqual(told, known)) return
    known = told
    report(cloneDeep(told))
  }

  /** Puts files in place of the one with this name, or if there is none at the place `otherwise`. */
  function put(fileName: string, items: UploadFileItem[], otherwise = 0) {
    const place = files.value.findIndex(file => props.limit === 1 || file.fileName === fileName)
    change(files.value.toSpliced(place < 0 ? otherwise : place, place < 0 ? 0 : 1, ...items))
  }

  function remove(file: UploadFileItem) {
    uploads.delete(file.fileName)
    change(files.value.filter(each => each !== file))
  }

  const isOnItsWay = (file: File) => [...uploads.values()].some(upload => isSameFile(upload.file, file))

  /** Sends the chosen files that may be sent and aren't on their way yet; with `inOrder`, only pages that the list lacks. */
  function pick(chosen: File[]) {
    const passes = (file: File) => checkFile(file, props, chosen.length > 1)
    if (!props.inOrder) return chosen.filter(passes).forEach(file => isOnItsWay(file) || void upload(file))
    for (const page of pages.lacking(chosen)) {
      if (passes(page.file)) void upload(page.file, page)
      else pages.put(page)
    }
  }

  async function upload(file: File, page?: WantedPage<string>) {
    const { uploadUrl = '', fixFileName, limit, inOrder, lasting, taken = [], header: headers, token, instId, currentIndex = 0, code, params } = props
    const name = fixFileName ? timeMadeName(file.name) : file.name
    const fileName = inOrder || lasting ? freeName(name, [...files.value.map(each => each.fileName), ...taken]) : name
    const before = files.value.filter(file => limit === 1 || file.fileName === fileName)
    const mine: Upload = { file, replaced: uploads.get(before[0]?.fileName)?.replaced ?? before }
    const isWanted = () => uploads.get(fileName) === mine

    if (limit === 1) uploads.clear()
    if (!uploads.size) together.clear()
    together.add(fileName)
    uploads.set(fileName, mine)
    put(fileName, [{ fileName, percent: 0 }], page && pages.put(page, fileName))
    try {
      const { fileId, bsiName, urlPath, url } = await sendFile(baseURL + uploadUrl, {
        ...instId ? { instId, nodeIndex: currentIndex } : {},
        ...code ? { code } : {},
        file: new File([file], fileName, { type: file.type }),
        ...params,
      }, { token, headers, onProgress: percent => isWanted() && put(fileName, [{ fileName, percent }]) })
      if (!fileId) throw new UploadError('上传失败')
      if (!isWanted()) return
      put(fileName, [{ fileId, fileName, percent: 100, bsiName, urlPath, url }])
      if (limit !== 1 && before.length) ElMessage.info(`原有的同名文件「${fileName}」已被替换`)
    } catch (failure) {
      if (isWanted()) {
        pages.lose(fileName)
        put(fileName, mine.replaced)
      }
      tellFailure(uploadErrorOf(failure))
    } finally {
      if (isWanted()) uploads.delete(fileName)
    }
  }

  const percent = computed(() => Math.round(meanBy(files.value.filter(file => together.has(file.fileName)), file => file.percent ?? 100)) || 0)

  return { files, pick, upload, remove, loading: computed(() => uploads.size > 0), percent }
}
