/*
 * Calls the API wrappers and compares the path and data that reach `request` with what is
 * expected. `request` is mocked while `post` stays real, so the tests cover how a wrapper shapes
 * its question, not how an answer is handled. `sent` reads the latest call, which is why the calls
 * are cleared before each test.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { request } from '../request/request'
import { loginBySms, obtainVerificationCode, switchVersions, uploadAvatar } from './account'
import { changeTemp, getBidInformation, oneClickFillBid, saveBidFillingContent } from './bid-flow/documents'
import { enterpriseInformationOperationLog, getBidFlowPreviewList } from './bid-flow/project'
import { editCustomTempList } from './bid-flow/templates'
import { generateVerifyCode } from './captcha'
import { choiceEnterprise } from './companies/own'
import { clearFavoriteFootprints } from './info-hub/headlines'
import { resourceCollectionOperation } from './info-hub/library'
import { getEntInfoList } from './personal/companies'
import { getDictByCode, queryCertificateMajor } from './reference'
import { getSkinList } from './skins'
import { bidCollect, cancelAllCollect, deleteFootsteps, followCenter } from './tenders'

// The factory replaces the whole module, and Vitest throws when an export missing from it is read,
// so `succeeded` is listed as well.
vi.mock('../request/request', () => ({ request: vi.fn(), succeeded: vi.fn() }))
// Without this, a wrapper that sent nothing could be compared with the call of an earlier case.
// Now `lastCall` is undefined then, and `sent` throws.
beforeEach(() => { vi.mocked(request).mockClear() })

/** The end of the path that was posted to, and what was sent. */
function sent() {
  const { url, data } = vi.mocked(request).mock.lastCall![0]
  // `/lh-bidctr/uws/proj/extend/star` becomes `extend/star`, which keeps the table short but
  // leaves the front of the path unchecked.
  return [url.split('/').slice(-2).join('/'), data]
}

const code = { smsCode: '1', smsCodeSign: '2', smsCodeExpiredTime: '3' }
/**
 * Lacks `tpltId`, which decides the path: null goes to `tplt_add`, 5 to `tplt_edit`.
 */
const template = { ownerType: 1, tpltName: '投标函', tpltFileList: [] }
const captcha = { captcha: 'ab', captchaToken: 't' }

// Each row holds a call, the expected end of the path and the expected data. The calls are wrapped
// in functions so that they run inside the test, after the mock has been cleared.
it.each([
  [() => loginBySms({ mobile: '13800000001', ...code }), 'mobile_loginflow/do_sms_code_login', { mobile: '13800000001', ...code, bsiCode: 'login' }],
  [() => obtainVerificationCode(), 'unlock/do_sms_code_send', {}],
  [() => obtainVerificationCode(captcha), 'unlock/do_sms_code_send', { captchaImgCheck: captcha }],
  [() => switchVersions(2), 'version/type', { useVersionType: 2 }],
  [() => getSkinList(), 'skin/list', { clientType: 1 }],
  [() => getSkinList({ clientType: 2, pageNum: 1 }), 'skin/list', { clientType: 2, pageNum: 1 }],
  [() => generateVerifyCode('login', ''), 'captcha_img/do_captcha_img_get', { bsiCode: 'login' }],
  [() => generateVerifyCode('login', '/lh-usrctr/pws/usrctr/pwd_loginflow/do_captcha_img_get'), 'pwd_loginflow/do_captcha_img_get', { bsiCode: 'login' }],
  [() => getDictByCode('projBuildType'), 'dict_tree_data_inf/do_node_tree_map_get', { bsiTypeList: ['projBuildType'] }],
  [() => getDictByCode([1, 5]), 'dict_tree_data_inf/do_node_tree_map_get', { bsiTypeList: [1, 5] }],
  [() => queryCertificateMajor('/1/'), 'query/person_ctf_level_do_query', { ctfTypeValPaths: '/1/', pageSize: 999 }],
  [() => bidCollect(7, 1), 'extend/star', { projSecId: [7], dataStatus: 1 }],
  [() => cancelAllCollect(5), 'extend/star', { bidFlowStepStatus: 5, dataStatus: 0 }],
  [() => deleteFootsteps({ bidFlowStepStatus: 1 }), 'extend/browse', { bidFlowStepStatus: 1, dataStatus: 0 }],
  [() => followCenter(['a', 'b'], 0), 'trade_center/follow', { centerCode: ['a', 'b'], dataStatus: 0 }],
  [() => resourceCollectionOperation(3, 1), 'prod/star', { prodIds: [3], starStatus: 1 }],
  [() => clearFavoriteFootprints(7), 'myfoot/do_batch_delete_foot_and_star_info', { delStatus: 1, flag: 2, typeId: 7 }],
  [() => choiceEnterprise(), 'bind/update', { entId: '' }],
  [() => enterpriseInformationOperationLog({ pageNum: 1 }), 'log/list', { pageNum: 1, logType: 'ENTINFO' }],
  [() => editCustomTempList({ ...template, tpltId: null }), 'bid_doc_tplt_mgr/tplt_add', { ...template, tpltId: null }],
  [() => editCustomTempList({ ...template, tpltId: 5 }), 'bid_doc_tplt_mgr/tplt_edit', { ...template, tpltId: 5 }],
  [() => getEntInfoList(), 'pe_enterprise_inf_mgr/list_enterprise_alias', {}],
])('sends path and data of %s', (call, path, data) => {
  // The call isn't awaited, so a wrapper has to reach `request` synchronously; one that awaited
  // something first would fail here.
  call()
  // `toEqual` passes over keys whose value is undefined, so an optional field that was left out
  // may still be present as a key.
  expect(sent()).toEqual([path, data])
})

it('takes the personal path where a bidding company or an edition is given, and doesn\'t send those', () => {
  // The cast lets a single field stand for the full content, which is enough to see that it is
  // passed on.
  const content = { instId: 1 } as Parameters<typeof saveBidFillingContent>[1]
  // Gives all five the same shape, with an optional company. The last takes an edition instead, so
  // a company is turned into edition 1.
  const calls = [
    (company?: number) => changeTemp({ instId: 1, docTpltId: 2 }, company),
    (company?: number) => getBidInformation(company, 1),
    (company?: number) => saveBidFillingContent(company, content),
    (company?: number) => oneClickFillBid(company, { instId: 1 }),
    (company?: number) => getBidFlowPreviewList({ fileId: 1 }, company ? 1 : undefined),
  ]
  for (const call of calls) {
    call()
    // Has to be read before the second call, since `lastCall` then moves on to the personal
    // request.
    const enterprise = vi.mocked(request).mock.lastCall![0]
    // The whole request is compared, not just the path, so a 9 that slipped into the data would
    // fail the test.
    call(9)
    const personal = vi.mocked(request).mock.lastCall![0]
    expect(personal).toEqual({ ...enterprise, url: enterprise.url.replace('/uws/', '/uws/pe/') })
  }
})

it('sends an avatar as a form of one file', () => {
  uploadAvatar(new Blob(['x']), '头像.png')
  const [, form] = sent()
  // A `Blob` has no name of its own; the form turns it into a file named by the second argument.
  expect((form as FormData).get('file')).toMatchObject({ name: '头像.png' })
})
