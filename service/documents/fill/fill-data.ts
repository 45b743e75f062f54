/*
 * Turns what a bidder chose for filling a bid into a form that is fit to save, and the saved form
 * into one that is fit to show. Reading brings whatever was sent into the fixed shape of the form,
 * with numeric ids, and doesn't ask whether the records exist. Showing asks that, anew on each
 * call, against the bidder's present records. The saved form isn't changed by this, so a choice
 * that is left out now appears again if its record can be found again.
 */
import type { FillData, PersonnelEntry } from '@/contract/documents/fill-data'
import type { Id } from '@/contract/envelope'
import { bidderRecords } from '../../bid-data/bidder'
import type { Stored } from '../../engine/database'
import type { Incoming, SignedIn } from '../../engine/gateway'
import { dateTime, flag, id, list, number, record, text } from '../../engine/read'
import { ownerOf } from '../../platform/uploads'
import type { Project } from '../../projects/records'
import type { Service } from '../../service'

/**
 * What was saved last to fill the bid, or an empty form. Records that the bidder has deleted since are left out: by their ids
 * alone they would count as filled in. So are projects of a person that are entered as somebody else's by now.
 */
export function showFillData(service: Service, project: Stored<Project>): FillData {
  const fill = service.store.bidDocuments.get(project.instId)?.fill ?? empty
  // The project's folder stands in for the bidder where no `entId` is set, and 0 where there is
  // neither.
  const records = bidderRecords(service, project.entId ?? project.folder?.folderId ?? 0)
  // Asks for one id at a time, so that each answer belongs to its id. The order of the choices
  // stays, and so do duplicates.
  const kept = (find: (ids: Id[]) => unknown[], ids: Id[]) => ids.filter(id => find([id]).length)
  // Compares strictly: an id saved as text wouldn't match a number here, and the project would
  // drop out of the person's list.
  const worksOf = (puId: Id) => (ids: Id[]) => records.achievements(ids).filter(({ data }) => data.projManagerPuId === puId || data.projTechePuId === puId)
  const people = (entries: PersonnelEntry[]) => entries.filter(({ puId }) => records.persons([puId]).length).map(entry => ({
    ...entry, certId: kept(records.personCertificates, entry.certId), personPerformanceList: kept(worksOf(entry.puId), entry.personPerformanceList),
  }))
  // Whatever isn't named below comes from the saved form unchanged. Each list is built anew, so
  // changing the result can't alter `empty`.
  return {
    ...fill,
    principalPuId: kept(records.persons, [fill.principalPuId])[0] ?? '',
    bidBondFile: service.files.show(Number(fill.bidBondFile.fileId)) ?? {},
    projHeadUser: people(fill.projHeadUser),
    technologyHeadUser: people(fill.technologyHeadUser),
    constructionProjHeadUser: people(fill.constructionProjHeadUser),
    designProjHeadUser: people(fill.designProjHeadUser),
    projUser: people(fill.projUser),
    supervisionEngineer: people(fill.supervisionEngineer),
    investigationProjHead: people(fill.investigationProjHead),
    entPerformanceList: fill.entPerformanceList.filter(({ perfId }) => records.achievements([perfId]).length),
    qualifCertList: kept(records.qualificationCertificates, fill.qualifCertList),
    honorCertList: kept(records.honourCertificates, fill.honorCertList),
    creditCertList: kept(records.creditCertificates, fill.creditCertList),
    otherCertList: kept(records.otherCertificates, fill.otherCertList),
    financeList: kept(records.finance, fill.financeList),
  }
}

/**
 * Brings a sent form into the shape that is saved. Of the bond's file only the id is kept, since
 * `showFillData` looks up the rest. A missing bond type becomes '1', as in `empty`.
 */
export function readFillData(call: SignedIn, sent: Incoming<FillData>): FillData {
  const [fileId] = call.files.references(sent.bidBondFile, ownerOf(call))
  return {
    principalPuId: recordId(sent.principalPuId),
    docTime: dateTime(sent.docTime),
    isBidder: flag(sent.isBidder),
    bidBondType: text(sent.bidBondType, 10) || '1',
    guaranteeAmount: number(sent.guaranteeAmount),
    bidBondFile: fileId ? { fileId } : {},
    projHeadUser: people(sent.projHeadUser),
    technologyHeadUser: people(sent.technologyHeadUser),
    constructionProjHeadUser: people(sent.constructionProjHeadUser),
    designProjHeadUser: people(sent.designProjHeadUser),
    projUser: people(sent.projUser),
    supervisionEngineer: people(sent.supervisionEngineer),
    investigationProjHead: people(sent.investigationProjHead),
    entPerformanceList: list(sent.entPerformanceList).map((entry) => {
      const { perfId, attachmentList } = record(entry)
      // An entry without a usable id stays in the list with '' as its `perfId`, unlike in the
      // plain id lists, which drop it.
      return { perfId: recordId(perfId), attachmentList: list(attachmentList).map(name => text(name, 100)) }
    }),
    qualifCertList: recordIds(sent.qualifCertList),
    honorCertList: recordIds(sent.honorCertList),
    creditCertList: recordIds(sent.creditCertList),
    otherCertList: recordIds(sent.otherCertList),
    financeList: recordIds(sent.financeList),
  }
}

/**
 * The form of a project that has saved nothing yet. One object serves all such projects.
 */
const empty: FillData = {
  principalPuId: '', docTime: '', isBidder: false, bidBondType: '1', bidBondFile: {},
  projHeadUser: [], technologyHeadUser: [], constructionProjHeadUser: [], designProjHeadUser: [], projUser: [],
  supervisionEngineer: [], investigationProjHead: [],
  entPerformanceList: [], qualifCertList: [], honorCertList: [], creditCertList: [], otherCertList: [], financeList: [],
}

/**
 * Reads the entries of one role. The lists of all roles have the same shape, so one reader does
 * for them.
 */
function people(value: unknown): FillData['projUser'] {
  return list(value).map((entry) => {
    const { puId, certId, socialInsurance, contracts, personPerformanceList } = record(entry)
    return {
      puId: recordId(puId), certId: recordIds(certId), socialInsurance: flag(socialInsurance), contracts: flag(contracts),
      personPerformanceList: recordIds(personPerformanceList),
    }
  })
}

/** Screens look the chosen records up by the ids in their lists, which are numbers. */
function recordId(value: unknown): number | '' {
  // Both 0 and NaN become '', which stands for no choice, as in `empty`.
  return Number(id(value)) || ''
}

function recordIds(value: unknown): number[] {
  // `flatMap` drops the empty array that stands for an unusable id: where `id` gives '12', '' and
  // '7', the result is 12 and 7.
  return list(value).flatMap(each => recordId(each) || [])
}
