/*
 * Shows and edits the general information of a company or of a personal user's folder. There is
 * one record for each owner, stored under the owner's id, and three edit actions each write one
 * section of it. An edit reads its fields first and then goes through `save`, which merges them
 * into the record. Reading and saving both let the edition decide from the request's `entId` whose
 * record is meant.
 */
import type { EnterpriseActions, EnterpriseServices } from '@/contract/bid-data/enterprise'
import type { Handlers, SignedIn } from '../../engine/gateway'
import { dateTime, day, number, required, text } from '../../engine/read'
import { informationOf } from '../bidder'
import { below, company, personal, type ActionHandlers, type Edition } from '../editions'
import { each, files, reference } from '../forms'
import type { InformationData } from '../records'

export const enterprise: Handlers<keyof EnterpriseServices> = {
  ...below('/lh-bidctr/uws/bs_inf/enterprise_inf_mgr', actions(company)),
  ...below('/lh-bidctr/uws/pe/pe_enterprise_inf_mgr', actions(personal)),
}

/**
 * The basic section and the licence section both receive a `companyType`. The licence's one is
 * stored as `licenceCompanyType`, or saving one section would overwrite the other's value.
 */
function actions(edition: Edition): ActionHandlers<EnterpriseActions> {
  return {
    '/ent_info_get': (call) => {
      const entId = edition.place(call, call.request.entId)
      const data = informationOf(call, entId)
      // The empty `licenceCompanyType` stands before the stored data, so it shows only while the
      // licence section has not been saved. An image list that was never stored stays undefined
      // instead of being passed to `showAll`; an empty list is passed on.
      return {
        licenceCompanyType: '',
        ...data,
        ...each(data, ['orgStructureImgList', 'safetyLicenseImgList', 'busiLicenseImgList', 'bankInfImgList'],
          fileIds => fileIds && call.files.showAll(fileIds)),
      }
    },

    '/do_info_edit': call => save(edition, call, '基本信息', {
      enterpriseName: required(call.request.enterpriseName, '企业名称', 100),
      ...each(call.request, [
        'enterpriseScale', 'companyType', 'enterpriseType', 'enterpriseAddress', 'postalCode', 'enterpriseContacts', 'mobile', 'faxNo',
        'enterpriseWebsite',
      ], value => text(value, 500)),
      ...each(call.request, [
        'bidStaffTotal', 'bidSeniorTotal', 'bidIntermediateTotal', 'bidPrimaryTotal', 'bidMechanicTotal', 'bidProjectManagerTotal',
      ], number),
      ...each(call.request, ['safetyLicenseStart', 'safetyLicenseEnd'], dateTime),
      ...each(call.request, ['orgStructureImgList', 'safetyLicenseImgList'], files(call)),
    }),

    '/do_bussiness_info_edit': call => save(edition, call, '营业执照', {
      ...each(call.request, ['enterpriseCreditCode', 'companyAddress', 'registrationAuthority'], value => text(value, 500)),
      licenceCompanyType: text(call.request.companyType, 500),
      enterpriseBusinessScope: text(call.request.enterpriseBusinessScope, 5_000),
      ...each(call.request, ['enterpriseRegisterCapital', 'businessEndType'], number),
      puId: reference(call.request.puId),
      ...each(call.request, ['registrationDate', 'foundDate', 'businessStartDate', 'businessEndDate'], day),
      busiLicenseImgList: files(call)(call.request.busiLicenseImgList),
    }),

    '/do_bank_info_edit': call => save(edition, call, '开户信息', {
      ...each(call.request, ['bankFullname', 'bankAccountNo', 'bankAddress', 'bankMobile'], value => text(value, 200)),
      bankInfImgList: files(call)(call.request.bankInfImgList),
    }),
  }
}

/** Saves one section of the company's information, and leaves the others as they are. */
function save(edition: Edition, call: SignedIn & { request: { entId?: unknown } }, section: string, fields: InformationData) {
  const entId = edition.place(call, call.request.entId)
  // The form's fields are arguments of `save`, so they have been read by now, and a field that is
  // refused stops the request before this call and the write.
  edition.change(call, '修改企业资料', section)
  // The new fields come last and win even when undefined: a stored `puId` of 7 and a sent 0, which
  // `reference` turns into undefined, leave the record without a person. The old data has to be
  // spread in, as the row passed to `put` would otherwise hold this section alone.
  call.store.information.put({ id: entId, entId, data: { ...informationOf(call, entId), ...fields } })
}
