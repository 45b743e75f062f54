import { liveToken } from '@/ui/core/request/access-token'
import { useGraphicalStore } from '@/ui/core/stores/graphical'
import { useMessageStore } from '@/ui/core/stores/message'
import { useUserStore } from '@/ui/core/stores/user'

const MESSAGE_QUERY_TIME = 30_000

let running = false

/** Keeps the unread counts fresh as long as the program runs, and pauses while the user is signed out or the client is locked. */
export function monitoringMessage(): void {
  if (running) return
  running = true
  void poll()
}

async function poll() {
  await ask().catch(() => undefined)
  setTimeout(poll, MESSAGE_QUERY_TIME)
}

async function ask() {
  // While the client is locked, only the sign-in is kept alive: if it ended, all open pages would be lost.
  if (useGraphicalStore().lockStatus) await liveToken()
  else if (useUserStore().isLogin) await useMessageStore().detectUnreadMessages()
}
