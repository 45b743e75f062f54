import type { DateTime, Id, Listing, Nothing, Paged, Paging } from '../envelope'
import type { Picture } from '../files'

/** 6 news, 7 hotspots, 8 statutes, 9 explained policies. */
export type HeadlineType = 6 | 7 | 8 | 9

export interface Headline {
  infoId: Id
  typeId: HeadlineType
  infoTitle: string
  infoSummary: string
  infoSource: string
  infoImage: Picture[]
  infoPublishTime: DateTime
  infoPopularitySum: number
  infoPopularity: number
  /** 2 taken down, else 1. */
  bsiStepStatus: 1 | 2
}

export interface HeadlineDetail extends Headline {
  /** HTML. */
  headContent: string
  /** 1 when reprinted. */
  openFlag: number
  /** 1 starred, 2 not. */
  isStar: 1 | 2
  lastDto: HeadlineNeighbour
  nextDto: HeadlineNeighbour
}

/** The headline before or after another one; empty where there is none. */
export type HeadlineNeighbour = Partial<Pick<Headline, 'infoId' | 'infoTitle'>>

export interface HeadlineQuery extends Paging {
  typeId: HeadlineType
  /** 1 newest, 2 most read, empty with `sortSum`: both together. */
  sort?: 1 | 2 | ''
  sortSum?: boolean
  infoTitle?: string
  regionCode?: string
}

/** 1 footprints, 2 stars. */
export type MarkFlag = 1 | 2

/** What a star answers inside `data`: 0 done, 1000 refused with a text. */
export interface StarReply {
  code: 0 | 1000
  message: string
}

export interface HeadlineServices {
  '/lh-comp/pws/news/search/do_get_news_info_by_es': { request: HeadlineQuery, reply: Paged<Headline> }
  '/lh-comp/pws/news/search/do_get_news_info_by_es/keyword': {
    request: { infoTitle: string }
    reply: Listing<Pick<Headline, 'infoTitle' | 'typeId'>>
  }
  '/lh-comp/pws/news/search/do_official_news_info_detail': { request: { infoId: Id }, reply: HeadlineDetail }
  /** `isStar` 1 stars, 2 unstars. */
  '/lh-comp/uws/news/search/do_news_info_star_and_share': { request: { infoId: Id, isStar: 1 | 2 }, reply: StarReply }
  '/lh-comp/uws/persctr/myfoot/do_get_head_line_page': {
    request: Paging & { flag: MarkFlag, typeId: HeadlineType }
    reply: Paged<Headline>
  }
  '/lh-comp/uws/persctr/myfoot/do_batch_delete_foot_and_star_info': {
    request: { delStatus: 1, flag: MarkFlag, typeId: HeadlineType }
    reply: Nothing
  }
}
