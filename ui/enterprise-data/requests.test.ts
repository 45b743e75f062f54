/*
 * Pins down the paths and data that the request functions send, and the targets for uploads, with
 * the request layer replaced by a mock so that nothing reaches a network.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import * as requests from './requests'
import { certificateTarget, personPaperTarget, pictureTarget } from './upload-targets'

/**
 * Vitest moves `vi.mock` above the imports, so the mock it refers to has to be created by
 * `vi.hoisted` to exist by then.
 */
const request = vi.hoisted(() => vi.fn())
vi.mock('@/ui/core/request/request', () => ({ request, succeeded: () => true }))
// `toHaveBeenCalledWith` accepts any recorded call, so a call left over from an earlier row could
// make a later one pass.
beforeEach(() => request.mockClear())

// An empty folder id counts as the company. With folder 7, lists and the company's information
// carry `entId`, while requests that name a record by its id leave it out.
it.each<[string, () => unknown, url: string, data: object]>([
  ['the company', () => requests.EnterpriseInfo(), 'bs_inf/enterprise_inf_mgr/ent_info_get', {}],
  ['a folder without a number', () => requests.EnterpriseInfo(''), 'bs_inf/enterprise_inf_mgr/ent_info_get', {}],
  ['a folder', () => requests.EnterpriseInfo(7), 'pe/pe_enterprise_inf_mgr/ent_info_get', { entId: 7 }],
  ['everybody', () => requests.entPersonList(undefined), 'ent/user/mgr/do_user_query', {}],
  ['a person by its id', () => requests.getEntPerson(7, 3), 'pe/pe_project_user_mgr/do_user_getdtl', { puId: 3 }],
  ['a person that changes', () => requests.editEntPerson(7, { puId: 3, projectUserInf: {} }), 'pe/pe_project_user_mgr/do_user_mdf', { puId: 3, projectUserInf: {} }],
  ['a kind of certificates', () => requests.entCertificateList(7, 2, {}), 'pe/pe_certificate_credit_mgr/do_certificate_query', { entId: 7 }],
  ['one record to delete', () => requests.delEntFinance(7, 12), 'pe/pe_finance_inf_mgr/do_finance_del', { idList: [12] }],
  ['several to delete', () => requests.delEntCertificate(undefined, 0, [1, 2]), 'ent/ent_certificate_qualif_mgr/do_certificate_del', { idList: [1, 2] }],
])('has the right path and data for %s', (_, ask, url, data) => {
  void ask()
  expect(request).toHaveBeenCalledWith({ url: `/lh-bidctr/uws/${url}`, method: 'post', data })
})

it('names path and parameters of an upload, for the company or a data folder', () => {
  expect(certificateTarget(undefined, 0)).toEqual({ url: '/lh-bidctr/uws/ent/ent_certificate_qualif_mgr/upload', params: { code: 'PE_ENT_CERTIFICATE_QUALIF' } })
  expect(pictureTarget(7, 'identityCard')).toEqual({ url: '/lh-comp/uws/ent/upload/img/single', params: { code: 'PE_ENT_PU_CARD', bsiId: 7 } })
  expect(personPaperTarget(7, 'social')).toEqual({ url: '/lh-bidctr/uws/pe/pe_project_user_mgr/social/upload' })
})
