import { isEqual } from 'lodash-es'
import { computed, ref, shallowRef, watch } from 'vue'
import type { Id } from '@/contract/envelope'
import { baseURL } from '@/ui/core/settings'
import { timeMadeName } from './check-file'
import type { UploadFileItem } from './files'
import { sendFile, tellFailure, UploadError } from './send-file'

export interface UploadBaseProps {
  value?: UploadFileItem | UploadFileItem[]
  /** Service path that takes the file. */
  uploadUrl?: string
  /** Send the file under a name made from the clock. */
  fixFileName?: boolean
  /** 1 makes the value a single file, any other number a list. */
  limit?: number
  header?: Record<string, string>
  token?: boolean
  /** Bid project and its step, sent along together. */
  instId?: Id
  currentIndex?: number
  /** Kind of document. */
  code?: string
  /** Further form fields. */
  params?: Record<string, unknown>
}

/** Uploads files into a value of one file or a list of them; `report` hears of each state of each file. */
export function useUploadBase(props: UploadBaseProps, report: (files: UploadFileItem[]) => void) {
  const files = shallowRef<UploadFileItem[]>([])
  const running = ref(0)
  /** Another record's value: what is still on its way for the one before must not get into it. */
  let record = 0

  watch(() => props.value, (value) => {
    const given = [value ?? []].flat().filter(file => file.fileName || file.url)
    if (isEqual(given, files.value)) return
    files.value = given
    record++
  }, { immediate: true, deep: true })

  /** Puts one entry in another's place, takes it out, or adds one at the front. */
  function exchange(before: UploadFileItem | undefined, after?: UploadFileItem) {
    const place = before ? files.value.indexOf(before) : 0
    if (place < 0) return
    files.value = files.value.toSpliced(place, before ? 1 : 0, ...after ? [after] : [])
    report(files.value)
  }

  async function upload(file: File) {
    const { uploadUrl = '', fixFileName, limit, header: headers, token, instId, currentIndex, code, params } = props
    const fileName = fixFileName ? timeMadeName(file.name) : file.name
    const replaced = files.value.find(file => limit === 1 || file.fileName === fileName)
    const mine = record
    let shown = replaced

    function show(item?: UploadFileItem) {
      if (mine !== record) return
      exchange(shown, item)
      shown = item
    }

    running.value++
    show({ fileName, percent: 0 })
    try {
      const { fileId, bsiName, urlPath, url } = await sendFile(baseURL + uploadUrl, {
        ...instId ? { instId, nodeIndex: currentIndex } : {},
        ...code ? { code } : {},
        file: new File([file], fileName, { type: file.type }),
        ...params,
      }, { token, headers, onProgress: percent => show({ fileName, percent }) })
      show({ fileId, fileName, percent: 100, bsiName, urlPath, url })
    } catch (failure) {
      show(replaced?.url ? replaced : undefined)
      if (!(failure instanceof UploadError)) throw failure
      tellFailure(failure)
    } finally {
      running.value--
    }
  }

  return { files, upload, remove: (file: UploadFileItem) => exchange(file), loading: computed(() => running.value > 0) }
}
