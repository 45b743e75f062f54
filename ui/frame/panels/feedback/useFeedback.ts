import { createGlobalState } from '@vueuse/core'
import { reactive, shallowRef } from 'vue'
import { PROBLEM_FUNCTION } from '@/ui/core/constants/feedback'
import { ownedState } from '@/ui/core/stores/owned'
import type { UploadFileItem } from '@/ui/kit/uploads/files'

const blank = () => reactive({
  form: { questionType: PROBLEM_FUNCTION as number, questionDesc: '', feedbackImage: [] as UploadFileItem[], linkPhone: '' },
  sending: false,
})

/** What the user is writing to the makers. It stays until it is sent: the panel asks for a picture of the very screen that it covers, so users have to close it in between. */
export const useFeedback = createGlobalState(() => {
  const feedback = shallowRef(blank())
  const clear = () => feedback.value = blank()
  ownedState(clear)
  return { feedback, clear }
})
