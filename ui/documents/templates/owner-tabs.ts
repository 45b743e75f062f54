import { computed } from 'vue'
import { useUserStore } from '@/ui/core/stores/user'

interface OwnerTab { value: 1 | 2, label: string }

const mine: OwnerTab = { value: 1, label: '我的模板' }
const company: OwnerTab = { value: 2, label: '企业模板' }

/** The tabs that choose between the user's own templates and the company's. */
export const ownerTabs = computed(() => useUserStore().containEnterprises ? [mine, company] : [mine])
