import { screen, unbuilt, type Routes } from '@/ui/core/router/entries'

export const routes: Routes = {
  '/workbench': [
    screen('enterprise-info', 'WorkbenchMyEnterpriseInfo', '企业资料', unbuilt, { icon: 'enterprise-information' }),
  ],
}
