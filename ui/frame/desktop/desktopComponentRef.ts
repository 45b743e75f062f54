import { until } from '@vueuse/core'
import { shallowRef } from 'vue'
import { useRouter } from '@/ui/core/router/router'

export type DesktopDialog = 'community' | 'info-guide' | 'memorandum'

/** The holder of the desktop's dialogs, while there is a desktop. */
export const desktopComponentRef = shallowRef<{ init: (type: DesktopDialog) => void } | null>(null)

/** Goes to the desktop first, since its dialogs are seen only there. */
export async function openOnDesktop(type: DesktopDialog): Promise<void> {
  await useRouter().push('/desktop')
  const holder = await until(desktopComponentRef).not.toBeNull()
  holder.init(type)
}
