import { WorkConfirm } from '@/ui/kit/dialogs/WorkConfirm'

/** "block" stops the user once the bids have been opened; "ask" also asks them when the deadline is near. */
export type OpeningCheck = 'ask' | 'block'

const tooLate = { message: '本项目已开标，无法继续投标！', showCancelButton: false, confirmButtonText: '我知道了' }
const near = { message: '该项目即将截止，是否继续发起投标流程？', confirmButtonText: '确认继续', cancelButtonText: '留在当前页' }

/** Whether the work on a bid can go on. After the opening the user is told that it can't; shortly before the deadline, they decide. */
export async function checkOpening(bidOpenStatus: number, check?: OpeningCheck): Promise<boolean> {
  const isOpened = bidOpenStatus === 0
  if (!check || bidOpenStatus === 2 || (check === 'block' && !isOpened)) return true
  return new Promise(answer => WorkConfirm({
    title: '温馨提示',
    type: 'warning',
    ...isOpened ? tooLate : near,
    callback: action => answer(action === 'confirm' && !isOpened),
  }))
}
