/*
 * Registers the company data screen at `/workbench/enterprise-info`, the path used by the
 * management entries.
 */
import { screen, type Routes } from '@/ui/core/router/entries'

export const routes: Routes = {
  '/workbench': [
    screen('enterprise-info', 'WorkbenchMyEnterpriseInfo', '企业资料', () => import('./editor/EnterpriseInfoList.vue'), { icon: 'enterprise-information' }),
  ],
}
