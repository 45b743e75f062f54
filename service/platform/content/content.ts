/*
 * Answers the calls for help texts, agreements, hot searches, communities, the calendar and the
 * client's update check. Lists are filtered from the store, and picture numbers in the records go
 * through `files.picture` before they are sent. The calendar takes nothing from the store: it is
 * worked out from the clock and the months asked for.
 */
import type { ContentServices } from '@/contract/platform/content'
import { found } from '../../engine/answers'
import type { Handlers } from '../../engine/gateway'
import { contains, equals, page } from '../../engine/lists'
import { text } from '../../engine/read'
import { calendarDays } from './calendar'

export const content: Handlers<keyof ContentServices> = {
  '/lh-comp/pws/cmsctr/search/do_cms_help_type_search': ({ request, store, files }) =>
    page(store.helpTypes.all(), request, type => ({ ...type, typeImg: files.picture(type.typeImg) })),

  '/lh-comp/pws/cmsctr/search/do_get_help_question_list': ({ request, store }) =>
    page(store.helpQuestions.filter(question => equals(question.typeId, request.typeId)
      && contains(`${question.questionName}\n${withoutTags(question.questionAnswer)}`, request.searchContent)), request),

  '/lh-comp/pws/cmsctr/search/agreement_detail': ({ request, store }) => {
    const { agreementTitle, agreementInfo } = found(store.agreements.get(text(request.agreementCode)))
    return { agreementTitle, agreementInfo }
  },

  '/lh-comp/pws/cmsctr/search/do_cms_hot_search_list': ({ request, store }) =>
    page(store.hotWords.filter(word => equals(word.wordType, request.wordType)), request, ({ wordId, searchWord, questionTag }) =>
      ({ wordId, searchWord, questionTag })),

  '/lh-comp/uws/cmsctr/search/do_cms_association_list': ({ request, store, files }) => ({
    list: store.communities.filter(community => equals(community.isMain, request.isMain)).map(community => ({
      associationName: community.associationName,
      associationImage: files.picture(community.associationImage),
      associationQrcode: files.picture(community.associationQrcode),
    })),
  }),

  '/lh-comp/pws/sysctr/calendar/list/month': ({ request, clock }) =>
    calendarDays(clock.now(), text(request.startDate), text(request.endDate)),

  '/lh-comp/pws/sysctr/appclt_vs/do_last_version_sync': ({ request, store }) => {
    const own = text(request.vsCode)
    const newest = store.clientVersions.all().sort((a, b) => compareVersions(a.vsCode, b.vsCode)).at(-1)
    // With no version stored, the client's own is compared with itself, so the status is 0.
    const { vsCode, vsDesc, forced } = newest ?? { vsCode: own, vsDesc: '', forced: false }
    // A client at 0.9.9 gets 2 when 1.0.0 is the newest, or 1 if that version is forced. An empty
    // version is never told to update.
    const older = own !== '' && compareVersions(own, vsCode) < 0
    return { updateStatus: older ? (forced ? 1 : 2) : 0, vsInf: { vsCode, vsDesc, vsFileJsnary: [] } }
  },
}

/**
 * Only for matching: a search for "div" shouldn't find the markup of an answer.
 */
function withoutTags(html: string): string {
  return html.replace(/<[^>]*>/g, '')
}

/**
 * `numeric` compares runs of digits by their value, so 1.0.10 comes after 1.0.9. Without the
 * leading v, V1.0.0 equals 1.0.0.
 */
function compareVersions(one: string, other: string): number {
  return one.replace(/^v/i, '').localeCompare(other.replace(/^v/i, ''), 'en', { numeric: true })
}
