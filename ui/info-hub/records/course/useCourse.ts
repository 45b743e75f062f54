import { computed, shallowRef } from 'vue'
import type { ProductResource, ResourceProduct } from '@/contract/platform/resources'
import { getResourceFileUrl, getResourceInfo } from '@/ui/core/api/info-hub/library'
import { catchUp } from '@/ui/core/page'
import { useAnswer } from '@/ui/kit/useAnswer'
import { useRecord } from '../useRecord'
import { useProductStar } from '../useStar'

/** A course and its open lesson, which is the first one at the start. */
export function useCourse(title?: (course: ResourceProduct) => string) {
  const { record: course, loading, failed, load, setTitle } = useRecord({ key: 'prodId', request: getResourceInfo, title })
  const lesson = useAnswer(getResourceFileUrl)
  /** The chosen lesson, which the list marks at once, while its text or film is still loading. */
  const chosen = shallowRef<ProductResource>()
  const isLessonMissing = computed(() => !!chosen.value && !lesson.data && !lesson.loading)

  async function choose(entry: ProductResource) {
    chosen.value = entry
    const before = course.value
    if (!await lesson.load(entry.resId)) return
    const { ifStar } = lesson.data?.mdrsProdVo ?? {}
    // A star that the user has set meanwhile is newer than the answer, and stays.
    if (before && course.value === before && ifStar !== undefined) course.value = { ...before, ifStar }
  }

  /** Loads the course, and its first lesson unless one is chosen already. */
  async function open() {
    await load()
    const first = course.value?.resList?.[0]
    if (first && !chosen.value) await choose(first)
    if (course.value && !lesson.data) void setTitle(course.value.prodName || '')
  }
  void open()
  // Loads the course alone, so that the open lesson isn't interrupted.
  catchUp(async () => !course.value || load(), { counted: true })

  /** Leads to the course, since its lessons have no pages of their own in the mini program. */
  const sharePath = computed(() => course.value && `pages/resource/lesson/detail/index&id=${course.value.prodId}`)

  return { course, loading, failed, open, lesson, chosen, isLessonMissing, choose, setTitle, star: useProductStar(course), sharePath }
}
