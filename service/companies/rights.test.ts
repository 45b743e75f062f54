/*
 * Checks who may do what with a company's records, against a running test service with sample
 * data. The first test sends each request as four accounts and compares the codes; action builds
 * the request and attempt rolls back what it wrote. The second signs in as somebody outside the
 * company and tries real ids on the handlers, looking for answers that give a record away. Its
 * calls go through the gateway with a token and are not undone, so it compares the company's rows
 * before and after.
 */
import { afterAll, beforeAll, expect, it } from 'vitest'
import type { RequestOf, ServicePath } from '@/contract/services'
import { Refusal } from '../engine/answers'
import type { Table } from '../engine/database'
import { Gateway } from '../engine/gateway'
import { handlers } from '../handlers'
import { mainCompany, sampleAccounts, sampleUser, sampleViewer, type SampleAccount } from '../samples/people'
import type { Service } from '../service'
import { startTestService, type TestService } from '../testing'

const rbac = '/lh-comp/uws/ent_rbac'
const roles = '/lh-comp/uws/proj/bidflow/role'

/**
 * One service is shared by all the tests, so a write that stays behind would change the cases
 * after it.
 */
let running: TestService
let gateway: Gateway
beforeAll(async () => {
  running = await startTestService()
  gateway = new Gateway(running.service, handlers)
})
afterAll(() => running.stop())

/** Calls a path as that account, undoes what the call wrote, and answers its code. */
async function attempt<Path extends ServicePath>(path: Path, request: RequestOf<Path>, who: SampleAccount): Promise<number> {
  // Thrown on purpose to make the transaction roll back. It is recognised by identity, so a real
  // error with the same text still gets through.
  const undo = new Error('undo')
  let outcome: Promise<unknown> = Promise.resolve()
  try {
    running.service.transaction(() => {
      // The promise is kept outside, since the throw on the next line discards the callback's
      // result. Only what act does before its first await falls inside this transaction.
      outcome = gateway.act(path, request, sampleViewer(running.service, who))
      throw undo
    })
  } catch (error) {
    if (error !== undo) throw error
  }
  // Success counts as 0 and a Refusal as its code. Other errors are passed on, so a crash fails
  // the test and can't pass for a denied right.
  return outcome.then(() => 0, (error: unknown) => error instanceof Refusal ? error.code : Promise.reject(error))
}

function action<Path extends ServicePath>(path: Path, request: (ids: ReturnType<typeof idsOf>) => RequestOf<Path>) {
  // The ids are looked up when a case runs. The table of cases is built before beforeAll has
  // started the service, when running is still undefined.
  return (who: SampleAccount) => attempt(path, request(idsOf(running.service)), who)
}

/** Records of the main company. */
function idsOf(service: Service) {
  const { store } = service
  const { entId } = mainCompany(service)
  const person = (who: SampleAccount) => {
    const { userId } = sampleUser(service, who)
    return { userId, entUserId: store.members.find(member => member.entId === entId && member.userId === userId)!.entUserId }
  }
  // Records are chosen by their state so that the permitted calls can succeed: the notice has been
  // sent, the request for an association still waits. The newcomer has no userId yet and can be
  // named only by entUserId.
  return {
    entId,
    creator: person('creator'), administrator: person('administrator'), specialist: person('specialist'), bystander: person('bystander'),
    newcomer: store.members.find(member => member.entId === entId && !member.userId)!,
    empty: store.departments.find(department => department.deptName === '资质管理部')!,
    sent: store.notices.find(notice => notice.noticeStatus === 3)!,
    request: store.orgRequests.find(request => request.toEntId === entId && request.authStatus === 0)!,
    applicant: sampleUser(service, 'applicant'),
  }
}

/** Codes for the creator, a super administrator, a plain member (投标专员), and the creator of another company. */
it.each<[string, (who: SampleAccount) => Promise<number>, number[]]>([
  ['list members', action(`${rbac}/ent/user/mgr/list`, ({ entId }) => ({ entId })), [0, 0, 0, 22000]],
  ['read the certification', action('/lh-comp/uws/ent/auth/draft_detail', ({ entId }) => ({ entId })), [0, 0, 0, 22000]],
  ['change the certification', action('/lh-comp/uws/ent/auth/save_draft', ({ entId }) => ({ entId, legalName: '某人' })), [0, 0, 403, 22000]],
  ['change the company', action(`${rbac}/ent/update`, ({ entId }) => ({ entId, entDesc: '' })), [0, 0, 403, 22000]],
  ['hand over the company', action(`${rbac}/ent/transfer`, ({ entId, administrator }) => ({ entId, userId: administrator.userId })), [0, 403, 403, 22000]],
  ['hand over the company to a plain member', action(`${rbac}/ent/transfer`, ({ entId, specialist }) => ({ entId, userId: specialist.userId })), [1001, 403, 403, 22000]],
  ['disband the company while it has partners', action(`${rbac}/check/destroy`, ({ entId }) => ({ entId })), [1001, 403, 403, 22000]],
  ['make an invitation', action(`${rbac}/ent/user/mgr/code/generator`, ({ entId }) => ({ entId, expireSecond: 60, expireStatus: 2 })), [0, 0, 403, 22000]],
  ['decide a join request', action(`${rbac}/ent/user/mgr/apply/dispose`, ({ entId, applicant }) =>
    ({ entId, status: 2, userIdList: [applicant.userId] })), [0, 0, 403, 22000]],
  ['decide a request for an association', action(`${rbac}/join/apply/dispose`, ({ request }) => ({ applyId: request.applyId, status: 2 })), [0, 0, 403, 1001]],
  ['change a plain member', action(`${rbac}/ent/user/mgr/edit`, ({ specialist }) => ({ entUserId: specialist.entUserId, position: '' })), [0, 0, 403, 1001]],
  ['change a super administrator', action(`${rbac}/ent/user/mgr/edit`, ({ administrator }) => ({ entUserId: administrator.entUserId, position: '' })), [0, 403, 403, 1001]],
  ['remove a plain member', action(`${rbac}/ent/user/mgr/delete`, ({ newcomer }) => ({ entUserId: newcomer.entUserId })), [0, 0, 403, 1001]],
  ['remove the creator', action(`${rbac}/ent/user/mgr/delete`, ({ creator }) => ({ entUserId: creator.entUserId })), [403, 403, 403, 1001]],
  ['delete a department', action(`${rbac}/ent/dept/mgr/del`, ({ empty }) => ({ deptId: empty.deptId })), [0, 0, 403, 1001]],
  ['make a super administrator', action(`${rbac}/bind_user_role`, ({ bystander }) => ({ roleId: 2, userIdList: [bystander.userId] })), [0, 403, 403, 1001]],
  ['make a second creator', action(`${rbac}/bind_user_role`, ({ bystander }) => ({ roleId: 1, userIdList: [bystander.userId] })), [403, 403, 403, 1001]],
  ['degrade the creator', action(`${rbac}/bind_user_role`, ({ creator }) => ({ roleId: 3, userIdList: [creator.userId] })), [403, 403, 403, 1001]],
  ['take the administrator role away', action(`${rbac}/del_role_user`, ({ administrator }) => ({ userId: administrator.userId })), [0, 403, 403, 1001]],
  ['make somebody a 主管', action(`${roles}/bind_user_role`, ({ bystander }) => ({ roleId: 13, userIdList: [bystander.userId] })), [0, 0, 403, 1001]],
  ['make somebody a 项目管理员', action(`${roles}/bind_user_role`, ({ bystander }) => ({ roleId: 12, userIdList: [bystander.userId] })), [0, 403, 403, 1001]],
  ['take the role of a 项目管理员 away', action(`${roles}/del_role_user`, ({ administrator }) => ({ userIdList: [administrator.userId] })), [0, 403, 403, 1001]],
  ['withdraw a notice', action('/lh-comp/uws/ent/notice/save', ({ sent }) => ({ entNoticeId: sent.entNoticeId, noticeStatus: 4 })), [0, 0, 403, 1001]],
  ['read a notice', action('/lh-comp/uws/ent/notice/detail', ({ sent }) => ({ entNoticeId: sent.entNoticeId })), [0, 0, 0, 1001]],
])('the caller\'s role decides whether they may %s', async (_name, act, expected) => {
  // The order has to match the four codes in each row above.
  const callers: SampleAccount[] = ['creator', 'administrator', 'specialist', 'partner']
  const codes: number[] = []
  // One after another, each starting from the same data: the creator's hand-over answers 0 and is
  // undone, so the administrator after them still gets 403.
  for (const who of callers) codes.push(await act(who))
  expect(codes).toEqual(expected)
})

it('answers somebody outside the company as if its records did not exist, and leaves them alone', async () => {
  const { entId } = mainCompany(running.service)
  const token = await running.signIn(sampleAccounts.supplement.mobile)
  const tables = Object.values(running.service.store) as Table<object>[]
  // The main company's rows as text, under keys such as "member 7". Rows without an entId field,
  // such as links between companies, stay out.
  const belongings = () => new Map(tables.flatMap(table => table.entries()
    .filter(([, row]) => 'entId' in row && row.entId === entId)
    .map(([key, row]) => [`${table.name} ${key}`, JSON.stringify(row)])))
  const before = belongings()
  // A later pair replaces an earlier one in a Map, so "member 7" and "member 9" leave member with
  // 9: one existing id for each table.
  const oneOfEach = new Map([...before.keys()].map(name => name.split(' ') as [string, string]))
  // Guards against sample data so thin that the loops below would have next to nothing to try.
  expect(oneOfEach.size, 'kinds of records').toBeGreaterThan(6)

  // Where a request names no company, the caller's own is meant, and only the other ids lead elsewhere.
  const inEveryIdField = (id: string) =>
    new Proxy({}, { get: (_, field) => /id(s|list)?$/i.test(String(field)) && field !== 'entId' ? id : undefined })
  // The request is a proxy that gives the same id for whatever field ends in id, ids or idList,
  // such as deptId or userIdList, so no path needs a request of its own.
  const ask = async (path: string, id: string) => {
    const { code, data } = await gateway.answer(path, token, inEveryIdField(id))
    // Numbers and long tokens are masked because they can differ between calls: {"total":12}
    // becomes {"total":…}. The code stays outside the mask and is compared as it is.
    return `${code} ${JSON.stringify(data).replace(/ent:\w+|\w{16,}|\d+/g, '…')}`
  }
  const noticed: string[] = []
  // The dot stands for the leading slash. Only paths under uws in these two areas are tried.
  for (const path of Object.keys(handlers).filter(each => /^.lh-(comp|bidctr).uws/.test(each))) {
    for (const [kind, id] of oneOfEach) {
      // As long as the real id but made of nines, so 42 is compared with 99 and the length can't
      // explain a difference.
      const unknown = '9'.repeat(id.length)
      // The unknown id is asked before and after the real one, to show whether the answer changes
      // by itself.
      const answers = [await ask(path, unknown), await ask(path, id), await ask(path, unknown)]
      // Reported only if the real id differs from both: answers A, B, A count, while A, B, B may
      // be a change caused by the calls themselves.
      if (answers[1] !== answers[0] && answers[1] !== answers[2]) noticed.push(`${path}: ${kind}`)
    }
  }
  // Collected first and compared at the end, so that one failure names all the paths and kinds
  // concerned.
  expect(noticed).toEqual([])
  const after = belongings()
  // Catches changed rows and removed ones alike, since a removed row has no text left to match.
  expect([...before].filter(([name, row]) => after.get(name) !== row)).toEqual([])
}, 60_000)
