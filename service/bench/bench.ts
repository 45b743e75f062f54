/*
 * Starts the built service as a child process on a temporary data folder and prints how long it
 * takes to start, to answer list queries, and to work through a burst of mixed requests. Between
 * two starts the folder is filled with copied notices directly through the store, while no child
 * is running. The burst also checks correctness: the run fails if a request gets another code than
 * the one recorded for its kind beforehand. The folder is removed at the end, even after a
 * failure.
 */
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { createInterface } from 'node:readline'
import type { ResponseEnvelope } from '@/contract/envelope'
import type { RequestOf, ServicePath } from '@/contract/services'
import type { Sent } from '../engine/gateway'
import { defaults } from '../engine/settings'
import { openService } from '../service'

const NOTICES = 10_000
const CONNECTIONS = 50
/**
 * With eight kinds of request, each kind gets 250 turns of the burst.
 */
const BURST = 2_000

const search = '/lh-bidctr/pws/project/proj_sec_inf/do_proj_sec_notice_query_min'
const own = '/lh-bidctr/pws/project/proj_sec_inf/do_proj_sec_query_min'
const centres = '/lh-bidctr/pws/trade_center/list/recommend'

/** Measures how fast the built service starts, lists many notices, and answers a crowd that asks all at once. */
export async function bench() {
  const folder = await mkdtemp(join(tmpdir(), 'vuru-bench-'))
  try {
    const first = await start(folder)
    await first.stop()
    const later = await start(folder)
    await later.stop()
    console.log(`first start, with samples   ${first.took} ms\nlater start                 ${later.took} ms`)

    // This opens the same folder in the present process, so it has to come after one child has
    // stopped and before the next one starts.
    await fill(folder)
    const service = await start(folder)
    console.log(`start with ${NOTICES} notices  ${service.took} ms\n`)
    await lists(service)
    await crowd(service)
    await service.stop()
  } finally {
    await rm(folder, { recursive: true, force: true })
  }
}

type Client = Awaited<ReturnType<typeof start>>

/** Copies the sample tenders until there are enough notices. */
async function fill(folder: string) {
  const { store, transaction, nextId, close } = await openService(folder, () => '')
  const samples = store.sections.all()
  transaction(() => {
    // The samples' own notices count too. Sections are copied whole, in turn, so the total may end
    // a little above the goal.
    for (let count = samples.flatMap(section => section.notices).length, index = 0; count < NOTICES; index += 1) {
      const section = samples[index % samples.length]
      // Section and notices get new ids, so that a copy stands beside its sample and doesn't take
      // its place.
      const projSecId = nextId()
      const notices = section.notices.map(notice => ({ ...notice, noticeId: nextId() }))
      store.sections.put({ ...section, projSecId, projName: `${section.projName}（${index}标段）`, notices })
      count += notices.length
    }
  })
  // Closed here because the next child opens the same folder.
  close()
}

async function lists({ call, signIn }: Client) {
  const token = await signIn()
  const questions: [string, () => Promise<unknown>][] = [
    ['all notices', () => call(search, { pageNum: 1, pageSize: 20 }, token)],
    ['a late page', () => call(search, { pageNum: 300, pageSize: 20 }, token)],
    ['by a word in the title', () => call(search, { projName: '道路', searchScope: '1', pageNum: 1, pageSize: 20 }, token)],
    ['by a word in the text', () => call(search, { projName: '资质', searchScope: '2', pageNum: 1, pageSize: 20 }, token)],
    ['by region, class and budget', () =>
      call(search, { bidOpenAddrRegionCodeList: ['350000'], projTypeList: ['102'], bidBudgetStart: 100, pageNum: 1, pageSize: 20 }, token)],
    ['collected by the robot', () => call(own, { ifMatchRule: true, pageNum: 1, pageSize: 20 }, token)],
    ['starred', () => call(own, { ifStar: true, bidFlowStepStatusList: [1], pageNum: 1, pageSize: 20 }, token)],
    ['trading centres', () => call(centres, { pageNum: 1, pageSize: 20 }, token)],
  ]
  const medians: number[] = []
  console.log('list                          median    slowest of 40')
  for (const [name, ask] of questions) {
    const times: number[] = []
    // Each request waits for the one before, so the times show single requests without
    // competition.
    for (let turn = 0; turn < 40; turn += 1) {
      const begun = performance.now()
      await ask()
      times.push(performance.now() - begun)
    }
    // In ascending order, index 20 of 40 is the upper of the two middle times and index 39 the
    // slowest.
    times.sort((a, b) => a - b)
    medians.push(times[20])
    console.log(`${name.padEnd(28)} ${times[20].toFixed(1).padStart(5)} ms ${times[39].toFixed(1).padStart(8)} ms`)
  }
  // Eight lists give index 4, again the upper of the two in the middle.
  console.log(`median of all lists          ${medians.sort((a, b) => a - b)[medians.length >> 1].toFixed(1).padStart(5)} ms\n`)
}

/** The same requests one by one and from many connections: the second may refuse nothing that the first does not. */
async function crowd({ call, signIn }: Client) {
  const token = await signIn()
  // The skin requests below need real ids and pick them by `turn % 32`, so this page has to hold
  // 32 skins.
  const { data } = await call('/lh-comp/pws/confctr/skin/list', { pageSize: 32 }, token)
  // Reads and writes are mixed, together with a memo id that is meant not to exist and a call
  // without a token, so that refusals are compared as well as successes.
  const requests: ((turn: number) => Promise<{ code: number }>)[] = [
    turn => call(search, { pageNum: 1 + (turn % 40), pageSize: 20 }, token),
    () => call('/lh-comp/uws/msgctr/user_msg_inf/do_user_msg_srctype_statistics_query', {}, token),
    turn => call('/lh-comp/uws/ent/memo/save', { memoTitle: `备忘 ${turn}` }, token),
    turn => call('/lh-comp/uws/confctr/skin/handle', { opType: 1, value: turn % 2 ? 1 : 2, skinId: data.list[turn % 32].id }, token),
    () => call('/lh-comp/uws/persctr/user_inf/do_current_user_dtl_get', {}, token),
    turn => call('/lh-comp/uws/mdrs/prod/list', { typeId: 2000, pageNum: 1 + (turn % 3), pageSize: 20 }, token),
    () => call('/lh-comp/uws/ent/memo/save', { memoId: 1, memoTitle: '不存在' }, token),
    () => call('/lh-comp/uws/ent_rbac/ent/default/user/role', {}, ''),
  ]
  // Turn 0 of each kind supplies the code that the burst is held to, so no codes need to be
  // written down here.
  const expected = await Promise.all(requests.map(async request => (await request(0)).code))

  // All workers draw from this one counter. Nothing is awaited between the check and the
  // increment, so no turn is taken twice or skipped.
  let next = 0
  const different: string[] = []
  const begun = performance.now()
  await Promise.all(Array.from({ length: CONNECTIONS }, async () => {
    while (next < BURST) {
      const turn = next++
      const kind = turn % requests.length
      // A failed connection becomes a text that equals no code. It is thus listed as a difference,
      // where a rejection would end the whole burst at once.
      const code = await requests[kind](turn).then(reply => reply.code, error => String(error))
      if (code !== expected[kind]) different.push(`request ${kind}: ${code} instead of ${expected[kind]}`)
    }
  }))
  const took = performance.now() - begun
  console.log(`${BURST} requests, ${CONNECTIONS} at a time   ${Math.round(took)} ms, ${different.length} answered otherwise than alone`)
  // The set folds equal lines, so a kind that fails a hundred times in the same way is named once.
  if (different.length) throw new Error([...new Set(different)].join('\n'))
}

/** The built service in a process of its own. */
async function start(folder: string) {
  const begun = performance.now()
  // Port 0 leaves the choice of a free port to the system, which is why standard output is piped:
  // the address is read from it. Errors go straight to this terminal.
  const child = spawn(process.execPath, ['dist/service/main.js'], {
    env: { ...process.env, SERVICE_DATA: folder, SERVICE_PORT: '0' }, stdio: ['ignore', 'pipe', 'inherit'],
  })
  const address = await addressOf(createInterface(child.stdout))
  const took = Math.round(performance.now() - begun)

  async function call<Path extends ServicePath>(path: Path, request: RequestOf<Path>, token: string): Promise<ResponseEnvelope<Sent<Path>>> {
    // The paging fields belong at the top of the envelope and the rest under `data`. Where a
    // request has no paging, both are undefined and JSON leaves them out.
    const { pageNum, pageSize, ...data } = request as Record<string, unknown>
    const response = await fetch(address + path, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', 'Access-Token': token },
      body: JSON.stringify({ pageNum, pageSize, data }),
    })
    return await response.json() as ResponseEnvelope<Sent<Path>>
  }

  return {
    took, call,
    signIn: async () => {
      const { data } = await call('/lh-usrctr/pws/usrctr/pwd_loginflow/do_login', { loginCode: '13800000001', loginPwd: defaults.samplePassword }, '')
      return 'token' in data ? data.token : ''
    },
    stop: async () => {
      // The exit is reported in a later turn of the event loop, so listening after the kill still
      // catches it. Waiting for it keeps two processes from using the folder at once.
      child.kill()
      await once(child, 'exit')
    },
  }
}

/**
 * Returning from the loop also closes the line reader. If the output ends without a matching line,
 * as when the child dies early, the loop finishes and the error is thrown.
 */
async function addressOf(lines: AsyncIterable<string>): Promise<string> {
  for await (const line of lines) {
    const address = /ready on (\S+),/.exec(line)?.[1]
    if (address) return address
  }
  throw new Error('The service did not start')
}
