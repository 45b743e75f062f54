import { screen, unbuilt, type Routes } from '@/ui/core/router/entries'

export const routes: Routes = {
  '/enterprise': [
    screen('index', 'EnterpriseIndex', '企业中心', unbuilt),
    screen('manage', 'EnterpriseManage', '企业管理', unbuilt),
    screen('certification', 'EnterpriseCertification', '企业认证', unbuilt),
    screen('notice', 'EnterpriseNotice', '企业公告', unbuilt),
  ],
}
