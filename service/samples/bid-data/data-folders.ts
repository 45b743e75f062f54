import type { Owned } from '../../bid-data/records'
import type { Table } from '../../engine/database'
import { mainCompany, sampleViewer, type SampleAccount } from '../people'
import type { Samples } from '../samples'

/** Each bids for three companies of the market: the first folder is pinned and full, the second half full, the third empty. */
const folders: [SampleAccount, [enterpriseAlias: string, remarks: string][]][] = [
  ['alone', [['福建汀澜建设集团有限公司', '常用，资料齐全'], ['厦门屿和市政工程有限公司', ''], ['江西青岚水利水电有限公司', '资料待补充']]],
  ['creator', [['浙江栖霞岭建工有限公司', '长期合作，资料每季度更新'], ['赣州章水园林有限公司', '只投园林项目'], ['泉州刺桐里建筑工程有限公司', '等对方寄资料']]],
]

export async function sampleDataFolders(samples: Samples) {
  const base = '/lh-bidctr/uws/pe/pe_enterprise_inf_mgr'
  for (const [who, named] of folders) {
    const viewer = sampleViewer(samples, who)
    for (const [enterpriseAlias, remarks] of named.toReversed()) await samples.act(`${base}/add_enterprise_alias`, { enterpriseAlias, remarks }, viewer)
    const [, half, full] = samples.store.dataFolders.filter(({ userId }) => userId === viewer.userId)
    await samples.act(`${base}/top_enterprise_alias`, { entId: full.entId, sortNum: 999 }, viewer)
    samples.transaction(() => {
      copyRecords(samples, full.entId, full.enterpriseAlias, true)
      copyRecords(samples, half.entId, half.enterpriseAlias, false)
    })
  }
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
