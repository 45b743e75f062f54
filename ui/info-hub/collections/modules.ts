/*
 * Ties each module whose records can be starred or looked at to its row type, its kind codes and
 * its tab's label and icon. The module names, the union of rows and the request types are all
 * derived from `Marked`, so a module added there is at once demanded of each `ModuleRequests`
 * object by the compiler. The `modules` array isn't checked for completeness and has to be
 * extended by hand.
 */
import type { Paged, Paging, ResponseEnvelope } from '@/contract/envelope'
import type { Headline, HeadlineType } from '@/contract/platform/headlines'
import type { ResourceProduct, ResourceRoot } from '@/contract/platform/resources'
import type { BidNotice, NoticeKind } from '@/contract/tenders/notices'
import { PROJECT_BIDDING, PROJECT_WINNING_BID } from '@/ui/core/constants/content'
import type { IconName } from '@/ui/core/icons/drawings'
import { headlineKinds } from '../headlines/kinds'
import { resourceKinds } from '../kinds'

/** What can be starred and looked at: for each module its records, and the codes of their kinds. */
interface Marked {
  bid: { row: BidNotice, kind: NoticeKind }
  headlines: { row: Headline, kind: HeadlineType }
  resource: { row: ResourceProduct, kind: ResourceRoot }
}

export type ModuleName = keyof Marked
export type MarkedRow = Marked[ModuleName]['row']

export interface Requests<Row = MarkedRow, Kind = number> {
  list(page: Paging, kind: Kind): Promise<ResponseEnvelope<Paged<Row>>>
  clear(kind: Kind): Promise<ResponseEnvelope<unknown>>
}

/**
 * Keeps rows and kinds paired: under `bid`, `list` takes a `NoticeKind` and answers `BidNotice`
 * rows. `Requests` with its defaults would let any module's rows through.
 */
export type ModuleRequests = { [Name in ModuleName]: Requests<Marked[Name]['row'], Marked[Name]['kind']> }

interface Module {
  value: ModuleName
  label: string
  icon: IconName
  /** The field with the id of a record. */
  id: keyof BidNotice | keyof Headline | keyof ResourceProduct
  kinds: { value: number, label: string }[]
}

export const modules: Module[] = [
  {
    value: 'bid',
    label: '项目',
    icon: 'tab-project',
    id: 'projSecId',
    kinds: [{ value: PROJECT_BIDDING, label: '招标公告' }, { value: PROJECT_WINNING_BID, label: '中标公示' }],
  },
  { value: 'headlines', label: '头条', icon: 'tab-headlines', id: 'infoId', kinds: headlineKinds },
  { value: 'resource', label: '资源库', icon: 'tab-resources', id: 'prodId', kinds: resourceKinds },
]
