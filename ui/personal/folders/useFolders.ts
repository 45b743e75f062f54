import { getEntInfoList } from '@/ui/core/api/personal/companies'
import { useAnswer } from '@/ui/kit/useAnswer'

/** The companies that the user bids for. For a user without any, the service may answer without a list. */
export const useFolders = () => useAnswer(async () => {
  const reply = await getEntInfoList()
  return { ...reply, data: reply.data ?? [] }
})
