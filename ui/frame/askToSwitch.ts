import { WorkConfirm } from '@/ui/kit/dialogs/WorkConfirm'

/** Open pages belong to the edition that they were opened in: with the change to another one they close. */
export function askToSwitch(change: () => void): void {
  WorkConfirm({
    title: '是否切换',
    message: '切换身份后，已打开的页面将关闭。请确保页面内容已妥善保存。',
    callback: action => action === 'confirm' && change(),
  })
}
