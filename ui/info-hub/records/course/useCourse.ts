import { computed, shallowRef } from 'vue'
import type { ProductResource, ResourceProduct } from '@/contract/platform/resources'
import { getResourceFileUrl, getResourceInfo } from '@/ui/core/api/info-hub/library'
import { catchUp } from '@/ui/core/page'
import { useAnswer } from '@/ui/kit/useAnswer'
import { useRecord } from '../useRecord'
import { useProductStar } from '../useStar'

/** A course and the lesson on display, at first the first one. */
export function useCourse(title?: (course: ResourceProduct) => string) {
  const { record: course, loading, failed, load, setTitle } = useRecord({ key: 'prodId', request: getResourceInfo, title })
  const lesson = useAnswer(getResourceFileUrl)
  /** Marked in the list at once; its text or film comes with the answer. */
  const chosen = shallowRef<ProductResource>()
  const isLessonMissing = computed(() => !!chosen.value && !lesson.data && !lesson.loading)

  async function choose(entry: ProductResource) {
    chosen.value = entry
    const before = course.value
    if (!await lesson.load(entry.resId)) return
    const { ifStar } = lesson.data?.mdrsProdVo ?? {}
    // A star set meanwhile is newer than the answer.
    if (before && course.value === before && ifStar !== undefined) course.value = { ...before, ifStar }
  }

  /** A lesson that is chosen already stays. */
  async function open() {
    await load()
    const first = course.value?.resList?.[0]
    if (first && !chosen.value) await choose(first)
    if (course.value && !lesson.data) void setTitle(course.value.prodName || '')
  }
  void open()
  // The lesson on display goes on.
  catchUp(async () => !course.value || load(), { counted: true })

  /** Its lessons have no pages of their own in the mini program. */
  const sharePath = computed(() => course.value && `pages/resource/lesson/detail/index&id=${course.value.prodId}`)

  return { course, loading, failed, open, lesson, chosen, isLessonMissing, choose, setTitle, star: useProductStar(course), sharePath }
}
