/*
 * Registers four screens below `/enterprise`, with components loaded by dynamic import.
 * `enterCompany` and the management entries repeat some of these paths as strings, so rename them
 * together.
 */
import { screen, type Routes } from '@/ui/core/router/entries'

export const routes: Routes = {
  '/enterprise': [
    screen('index', 'EnterpriseIndex', '企业中心', () => import('./centre/EnterpriseIndex.vue')),
    screen('manage', 'EnterpriseManage', '企业管理', () => import('./manage/EnterpriseManage.vue')),
    screen('certification', 'EnterpriseCertification', '企业认证', () => import('./certification/EnterpriseCertification.vue')),
    screen('notice', 'EnterpriseNotice', '企业公告', () => import('./notices/EnterpriseNotice.vue')),
  ],
}
