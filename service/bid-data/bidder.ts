import type { Id } from '@/contract/envelope'
import type { Stored, Table } from '../engine/database'
import type { Service } from '../service'
import type { Owned } from './records'

type Records = Pick<Service, 'store'>

const VALID: unknown[] = [undefined, 1]

/** Codes of the qualification levels that a company, or in the personal edition any folder of the user, can show. */
export function heldLevels({ store }: Records, owner: { entId?: number, userId?: number }): Set<string> {
  const owned = (entId: number) => owner.entId ? entId === owner.entId : store.dataFolders.get(entId)?.userId === owner.userId
  return new Set(store.qualificationCertificates
    .filter(({ entId, data }) => VALID.includes(data.ctfStatus) && owned(entId))
    .flatMap(({ data }) => data.levels))
}

/** What a bid document is filled from: the records of a company or data folder, chosen by their ids. */
export function bidderRecords({ store }: Records, entId: number) {
  const chosenFrom = <Data extends object>(table: Table<Owned<Data>>) => (ids: readonly Id[]): Stored<Owned<Data>>[] =>
    ids.flatMap((id) => {
      const row = table.get(id)
      return row?.entId === entId ? [row] : []
    })
  return {
    information: store.information.get(entId)?.data ?? {},
    persons: chosenFrom(store.persons),
    personCertificates: chosenFrom(store.personCertificates),
    qualificationCertificates: chosenFrom(store.qualificationCertificates),
    honourCertificates: chosenFrom(store.honourCertificates),
    creditCertificates: chosenFrom(store.creditCertificates),
    otherCertificates: chosenFrom(store.otherCertificates),
    achievements: chosenFrom(store.achievements),
    finance: chosenFrom(store.finance),
  }
}
