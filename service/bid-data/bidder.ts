import type { Id } from '@/contract/envelope'
import type { Stored, Table } from '../engine/database'
import type { Project } from '../projects/records'
import type { Service } from '../service'
import type { CertificateData, InformationData, Owned } from './records'

type Records = Pick<Service, 'store'>
type Bid = Pick<Project, 'entId' | 'userId' | 'folder' | 'bidOpenTime'>

const VALID: unknown[] = [undefined, 1]

/**
 * Codes of the qualification levels that whoever bids for the project can show: the company, in the personal edition
 * the chosen data folder, and until one is chosen any folder of the user. A certificate's last day still counts. After
 * the bids' opening, certificates count that were valid on that day.
 */
export function heldLevels({ store, clock }: Pick<Service, 'store' | 'clock'>, { entId, userId, folder, bidOpenTime }: Bid): string[] {
  const bidder = entId ?? folder?.folderId
  const day = bidOpenTime && bidOpenTime <= clock.text() ? bidOpenTime.slice(0, 10) : clock.today()
  const isValid = ({ ctfStatus, ctfEffectiveType, ctfEffectiveDate }: CertificateData) =>
    VALID.includes(ctfStatus) && (ctfEffectiveType === 1 || !ctfEffectiveDate || ctfEffectiveDate >= day)
  const bids = (owner: number) => bidder === undefined ? store.dataFolders.get(owner)?.userId === userId : owner === bidder
  return store.qualificationCertificates
    .filter(certificate => isValid(certificate.data) && bids(certificate.entId))
    .flatMap(({ data }) => data.levels)
}

/** A company that has saved nothing yet is known by its name. */
export function informationOf({ store }: Records, entId: number): InformationData {
  return store.information.get(entId)?.data ?? { enterpriseName: store.companies.get(entId)?.enterpriseName }
}

/** What a bid document is filled from: the records of a company or data folder, chosen by their ids. */
export function bidderRecords({ store }: Records, entId: number) {
  const chosenFrom = <Data extends object>(table: Table<Owned<Data>>) => (ids: readonly Id[]): Stored<Owned<Data>>[] =>
    ids.flatMap((id) => {
      const row = table.get(id)
      return row?.entId === entId ? [row] : []
    })
  const information = informationOf({ store }, entId)
  const marked = store.persons.filter(person => person.entId === entId && person.data.hasLegal === 1)
  return {
    information,
    /** The newest of those who are marked as legal representatives, whom lists show first, or if nobody is, the one chosen for the licence. */
    legalPerson: marked.at(-1) ?? chosenFrom(store.persons)([information.puId ?? 0])[0],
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
