/*
 * Lists the tabs of the settings for the edition in use, and which pages light up each of them.
 */
import type { IconName } from '@/ui/core/icons/drawings'

export type SettingsPage = 'homepage' | 'editInfo' | 'changePhone' | 'changePwd' | 'about' | 'update'

interface SettingsTab {
  icon: IconName
  label: string
  /**
   * Switching the edition is an action without a page, so its light list is empty and it never
   * appears as chosen.
   */
  value: SettingsPage | 'switchVersions'
  /** The pages that show this tab as the chosen one. */
  light: SettingsPage[]
}

/**
 * Only the switching tab depends on the edition: it names the other one.
 */
export function tabsFor(enterprise: boolean): SettingsTab[] {
  return [
    { icon: 'homepage', label: '个人主页', value: 'homepage', light: ['homepage', 'editInfo', 'changePhone'] },
    { icon: enterprise ? 'enterprise-round' : 'user-default', label: enterprise ? '切换个人版' : '切换企业版', value: 'switchVersions', light: [] },
    { icon: 'lock-page', label: '修改密码', value: 'changePwd', light: ['changePwd'] },
    { icon: 'about-us', label: '关于我们', value: 'about', light: ['about'] },
    { icon: 'bate-refresh', label: '检查更新', value: 'update', light: ['update'] },
  ]
}
