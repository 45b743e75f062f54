import { getEntInfoList } from '@/ui/core/api/personal/companies'
import { useAnswer } from '@/ui/kit/useAnswer'

/** The companies that the user bids for. Who has none yet may get no list at all. */
export const useFolders = () => useAnswer(async () => {
  const reply = await getEntInfoList()
  return { ...reply, data: reply.data ?? [] }
})
