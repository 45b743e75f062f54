/*
 * Serves headlines as searchable lists, as one text with its neighbours, and as the caller's own
 * starred or read ones. Opening a headline raises its popularity and leaves a footprint. Stars and
 * footprints are both marks, so one pair of handlers lists and deletes either. Headlines that were
 * taken down are left out of the searches but can still be reached by id or through a mark.
 */
import type { Headline, HeadlineServices } from '@/contract/platform/headlines'
import { found, refuse } from '../engine/answers'
import type { Stored } from '../engine/database'
import type { Handlers } from '../engine/gateway'
import { contains, equals, newestFirst, page } from '../engine/lists'
import { flag, number, required } from '../engine/read'
import type { Service } from '../service'
import { footprints, stars } from './marks'
import type { HeadlineRecord } from './records'
import { regionFilter } from './reference/regions'

export const headlines: Handlers<keyof HeadlineServices> = {
  '/lh-comp/pws/news/search/do_get_news_info_by_es': ({ request, store, files }) => {
    const inRegion = regionFilter(request.regionCode)
    const rows = newestFirst(store.headlines.filter(row => !row.takenDown && equals(row.typeId, request.typeId)
      && contains(row.infoTitle, request.infoTitle) && inRegion(row.regionCode)), row => row.infoPublishTime)
    // `sortSum` counts only when no `sort` is sent: sort 1 together with `sortSum` still gives the
    // newest first.
    const byReads = number(request.sort) === 2 || (!request.sort && flag(request.sortSum))
    // Sorting is stable, so headlines with equal popularity stay newest first.
    return page(byReads ? rows.sort((a, b) => b.infoPopularity - a.infoPopularity) : rows, request, row => show(files, row))
  },

  '/lh-comp/pws/news/search/do_get_news_info_by_es/keyword': ({ request, store }) => ({
    list: newestFirst(store.headlines.filter(row => !row.takenDown && contains(row.infoTitle, request.infoTitle)), row => row.infoPublishTime)
      .slice(0, 10)
      .map(({ infoTitle, typeId }) => ({ infoTitle, typeId })),
  }),

  '/lh-comp/pws/news/search/do_official_news_info_detail': (call) => {
    const { request, store, files } = call
    const { infoId, infoPopularity } = found(store.headlines.get(request.infoId))
    const headline = store.headlines.patch(infoId, { infoPopularity: infoPopularity + 1 })
    footprints.add(call, 'headline', infoId)

    // A headline that was taken down is listed only if it is the one being read, as it needs a
    // place to have neighbours. The comparison here and `indexOf` below go by identity: they rely
    // on `patch` returning the same object that `filter` yields.
    const listed = newestFirst(
      store.headlines.filter(row => row.typeId === headline.typeId && (!row.takenDown || row === headline)),
      row => row.infoPublishTime,
    )
    // The newest comes first, so the next place holds the older headline, `lastDto`, and the place
    // before it the newer one, `nextDto`. At place 0, index -1 gives undefined and `nextDto` is
    // empty.
    const place = listed.indexOf(headline)
    return {
      ...show(files, headline),
      headContent: headline.headContent,
      openFlag: headline.reprinted ? 1 : 0,
      isStar: stars.has(call, 'headline', infoId) ? 1 : 2,
      lastDto: neighbour(listed[place + 1]),
      nextDto: neighbour(listed[place - 1]),
    }
  },

  '/lh-comp/uws/news/search/do_news_info_star_and_share': (call) => {
    const { infoId } = found(call.store.headlines.get(call.request.infoId))
    const starred = stars.has(call, 'headline', infoId)
    // Any value but 1 removes the star. Starring twice is answered with code 1000 and leaves the
    // star's time as it was, because `add` would renew it.
    if (number(call.request.isStar) !== 1) stars.remove(call, 'headline', infoId)
    else if (starred) return { code: 1000, message: '该文章已收藏，请勿重复收藏' }
    else stars.add(call, 'headline', infoId)
    return { code: 0, message: '' }
  },

  '/lh-comp/uws/persctr/myfoot/do_get_head_line_page': (call) => {
    const { request, store, files } = call
    // Keeps the order of the marks and drops those whose headline is gone. `takenDown` isn't
    // checked, so that users keep what they have marked.
    const rows = marksOf(request.flag).items(call, 'headline').flatMap(infoId => store.headlines.get(infoId) ?? [])
    return page(rows.filter(row => equals(row.typeId, request.typeId)), request, row => show(files, row))
  },

  '/lh-comp/uws/persctr/myfoot/do_batch_delete_foot_and_star_info': (call) => {
    const marks = marksOf(call.request.flag)
    const typeId = required(call.request.typeId, '类型')
    for (const infoId of marks.items(call, 'headline'))
      if (equals(call.store.headlines.get(infoId)?.typeId, typeId)) marks.remove(call, 'headline', infoId)
  },
}

/**
 * 1 selects what the caller has read, 2 what they have starred; anything else is refused.
 */
function marksOf(sent: unknown) {
  const flag = number(sent)
  return flag === 1 ? footprints : flag === 2 ? stars : refuse('请求参数有误')
}

function show(files: Service['files'], row: Stored<HeadlineRecord>): Headline {
  const { infoId, typeId, infoTitle, infoSummary, infoSource, infoPublishTime, infoPopularity } = row
  return {
    infoId, typeId, infoTitle, infoSummary, infoSource, infoPublishTime, infoPopularity,
    infoPopularitySum: infoPopularity,
    infoImage: row.infoImage.map(fileId => files.picture(fileId)),
    bsiStepStatus: row.takenDown ? 2 : 1,
  }
}

/**
 * At either end of the list the client gets an empty object.
 */
function neighbour(row: Stored<HeadlineRecord> | undefined) {
  return row ? { infoId: row.infoId, infoTitle: row.infoTitle } : {}
}
