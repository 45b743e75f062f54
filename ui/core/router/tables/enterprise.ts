/*
 * Lists the enterprise screens; the guard asks for the user's roles again at each address under
 * `/enterprise/`.
 */
import { group, screen, unbuilt } from '../entries'

export const enterprise = group('/enterprise', { name: 'Enterprise', icon: 'enterprise-center' }, [
  screen('index', 'EnterpriseIndex', '企业中心', unbuilt),
  screen('manage', 'EnterpriseManage', '企业管理', unbuilt),
  screen('certification', 'EnterpriseCertification', '企业认证', unbuilt),
  screen('notice', 'EnterpriseNotice', '企业公告', unbuilt),
])
