/*
 * Keeps yearly financial figures for a company or a personal folder, with the same five actions
 * for both editions. Forms pass through `read` before they are stored, and stored rows pass
 * through `showFinance` before they are answered; only there do file ids become files.
 */
import type { FinanceActions, FinanceRecord, FinanceServices } from '@/contract/bid-data/finance'
import type { Stored } from '../../engine/database'
import type { Handlers, SignedIn } from '../../engine/gateway'
import { equals } from '../../engine/lists'
import { number, record, required, text } from '../../engine/read'
import type { Service } from '../../service'
import { below, company, personal, type ActionHandlers, type Edition } from '../editions'
import { each, files } from '../forms'
import type { FinanceData, Owned } from '../records'
import { Shelf, type Family } from '../shelf'

/**
 * The name of a record is its year, so 2023 gives "2023年".
 */
const family: Family<FinanceData> = { table: store => store.finance, noun: '财务信息', name: ({ yearNum }) => `${yearNum}年` }

export const finance: Handlers<keyof FinanceServices> = {
  ...below('/lh-bidctr/uws/ent/ent_finance_inf_mgr', actions(company)),
  ...below('/lh-bidctr/uws/pe/pe_finance_inf_mgr', actions(personal)),
}

function actions(edition: Edition): ActionHandlers<FinanceActions> {
  const records = new Shelf(family, edition)
  // Adding and changing both pass a complete form through `read`, so a change hands over every
  // stored field, also those that the client left out.
  return {
    '/do_finance_query': call => records.page(call, ({ yearNum }) => equals(yearNum, call.request.yearNum), showFinance),
    '/do_finance_add': call => records.add(call, read(call, call.request.entFinanceInf)),
    '/do_finance_mdf': call => records.change(call, call.request.id, read(call, call.request.entFinanceInf)),
    '/do_finance_getdtl': call => showFinance(call, records.get(call, call.request.id)),
    '/do_finance_del': call => void records.remove(call, call.request.idList),
  }
}

function read(call: SignedIn, sent: unknown): FinanceData {
  const form = record(sent)
  // The attachments are stored as ids, which `files` looks up for the owner that it derives from
  // this call.
  return {
    yearNum: required(form.yearNum, '年度', 4),
    ...each(form, ['revenueAmt', 'netAssetsAmt', 'liabilitiesRatio', 'netProfitAmt', 'assetsTotalAmt'], number),
    infMemo: text(form.infMemo),
    attachImgList: files(call)(form.attachImgList),
  }
}

function showFinance(service: Service, { id, data }: Stored<Owned<FinanceData>>): FinanceRecord {
  // `attachImgList` has to follow the spread, since `data` holds the same key with bare ids. The
  // owner's `entId` lies outside `data` and so is not part of the answer.
  return { ...data, id, attachImgList: service.files.showAll(data.attachImgList) }
}
