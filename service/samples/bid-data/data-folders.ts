import type { Owned } from '../../bid-data/records'
import type { Table } from '../../engine/database'
import { mainCompany, sampleViewer } from '../people'
import type { Samples } from '../samples'

/** The user without a company bids for three: one folder is pinned and full, one half full, one empty. */
export async function sampleDataFolders(samples: Samples) {
  const viewer = sampleViewer(samples, 'alone')
  const base = '/lh-bidctr/uws/pe/pe_enterprise_inf_mgr'
  const folders = [['江西青岚水利水电有限公司', '资料待补充'], ['厦门屿和市政工程有限公司', ''], ['福建汀澜建设集团有限公司', '常用，资料齐全']]
  for (const [enterpriseAlias, remarks] of folders) await samples.act(`${base}/add_enterprise_alias`, { enterpriseAlias, remarks }, viewer)
  const [, half, full] = samples.store.dataFolders.filter(({ userId }) => userId === viewer.userId)
  await samples.act(`${base}/top_enterprise_alias`, { entId: full.entId, sortNum: 999 }, viewer)
  samples.transaction(() => {
    copyRecords(samples, full.entId, full.enterpriseAlias, true)
    copyRecords(samples, half.entId, half.enterpriseAlias, false)
  })
}

/** Fills the folder with the main company's records, under its own name. */
function copyRecords(samples: Samples, entId: number, enterpriseName: string, all: boolean) {
  const { store, nextId } = samples
  const from = mainCompany(samples).entId
  const persons = new Map<unknown, number>()
  const copy = <Data extends object>(table: Table<Owned<Data>>, change: (data: Data) => Data = data => data) => {
    for (const row of table.filter(each => each.entId === from)) {
      const id = nextId()
      persons.set(row.id, id)
      table.put({ id, entId, data: change(row.data) })
    }
  }
  copy(store.persons)
  copy(store.personCertificates, data => ({ ...data, puId: persons.get(data.puId)! }))
  const information = store.information.get(from)!.data
  store.information.put({ id: entId, entId, data: { ...information, enterpriseName, puId: persons.get(information.puId) } })
  if (!all) return
  copy(store.qualificationCertificates)
  copy(store.honourCertificates)
  copy(store.creditCertificates)
  copy(store.otherCertificates)
  copy(store.achievements, data => ({ ...data, projManagerPuId: persons.get(data.projManagerPuId), projTechePuId: persons.get(data.projTechePuId) }))
  copy(store.finance)
}
