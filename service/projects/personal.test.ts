/*
 * Drives the personal edition through its service calls, with one user on one test service that
 * all tests share. The tests reach into the store only to pick seeded records, set up certificates
 * or move times into the past. Projects made by one test stay for the next, so each of those that
 * collect a notice takes a different section. The last test deletes a data folder and thereby
 * changes what a test placed after it would find.
 */
import { afterAll, beforeAll, expect, it } from 'vitest'
import type { Id } from '@/contract/envelope'
import type { RequestOf } from '@/contract/services'
import { userByPhone } from '../accounts/users'
import type { CertificateData } from '../bid-data/records'
import { startTestService, type TestService } from '../testing'

/**
 * Its literal type is needed as well: the last test derives a request type from it.
 */
const flow = '/lh-bidctr/uws/pe/proj_bid_flow'

let service: TestService
let token: string
beforeAll(async () => {
  service = await startTestService({ settings: { joiningTime: 0 } })
  token = await service.signIn('13800000002')
})
afterAll(() => service.stop())

// Follows one project through collecting, choosing a folder, finishing, reopening by an edit,
// finishing again and archiving, and checks at each turn which task list shows it.
it('lets one user alone carry a bid from its notice to the archive', async () => {
  const { projSecId, projCode } = service.service.store.sections.all()[27]
  const { data: { instId } } = await service.call(`${flow}/inst_start/collect`, { projSecId }, token)
  // Collecting the same notice twice is refused while its project is on the list.
  expect(await service.call(`${flow}/inst_start/collect`, { projSecId }, token)).toMatchObject({ code: 1001, message: '该项目已存在制标列表' })
  const isRepeated = async (wanted: string, other: number | string) =>
    (await service.call(`${flow}/inst_start/create/check`, { projCode: wanted, instId: other }, token)).data
  // The check finds the project by its code and by its section id, leaves out the project being
  // edited, and never reports an empty code as taken.
  expect([await isRepeated(projCode, 1), await isRepeated(String(projSecId), 1), await isRepeated(projCode, instId), await isRepeated('', 1)])
    .toEqual([true, true, false, false])

  const [folder] = service.service.store.dataFolders.all()
  const choose = (entId: number) => service.call(`${flow}/inst_start/update/inst/ent`, { instId, entId }, token)
  // The id of a company is not that of a data folder, so the choice is refused and the project
  // stays as it was for the next call.
  expect(await choose(service.service.store.companies.all()[0].entId)).toMatchObject({ code: 1001, message: '请选择企业资料' })
  expect(await choose(folder.entId)).toMatchObject({ code: 0 })

  // Tells which of the two task lists holds the project. List 1 is asked first, so a project in
  // both would count as 1.
  const tab = async () => {
    for (const listType of [1, 2]) {
      const { data } = await service.call('/lh-bidctr/uws/pe/inst/task/list', { listType, pageSize: 100 }, token)
      if (data.list.some(row => row.instId === instId)) return listType
    }
    return undefined
  }
  expect(await tab()).toBe(1)
  await service.call(`${flow}/inst_mgr/doc_build/doc_build_finish`, { instId }, token)
  expect(await tab()).toBe(2)
  // Old times make sure that neither creation nor start can put the project first; only its coming
  // again through the edit below can.
  const { store, transaction } = service.service
  const [createTime, startTime] = ['2020-01-01 09:00:00', '2020-01-02 09:00:00']
  transaction(() => store.projects.patch(instId, { createTime, steps: [{ ...store.projects.get(instId)!.steps[0], startTime }] }))
  const { data: { docSplitList: [{ id: splitId }] } } = await service.call(`${flow}/inst_mgr/doc_build/step_dtl`, { instId }, token)
  // Opening a split document for editing takes the finished step up again, so the project returns
  // from list 2 to list 1.
  await service.call(`${flow}/inst_mgr/doc_build/doc_split_onlyoffice_edit`, { instId, splitId, fileAction: 'edit' }, token)
  expect(await tab(), 'editing goes on').toBe(1)
  const topTask = async () => (await service.call('/lh-bidctr/uws/pe/inst/task/list', {}, token)).data.list[0]
  expect(await topTask(), 'it has come last').toMatchObject({ instId })
  // Reopening leaves the original start time of the step in place.
  expect(await service.call('/lh-bidctr/uws/pe/inst/detail', { instId, pageCode: 0 }, token)).toMatchObject({ data: { stepDocBuildOptTime: startTime } })

  await service.call('/lh-bidctr/uws/pe/inst/task/top', { instId, sortNum: 999 }, token)
  expect(await topTask()).toMatchObject({ instId, enterpriseAlias: folder.enterpriseAlias })

  await service.call(`${flow}/inst_mgr/doc_build/doc_build_finish`, { instId }, token)
  await service.call(`${flow}/inst_start/archive`, { instId }, token)
  expect(await tab(), 'done is done').toBe(2)
  expect(await service.call('/lh-bidctr/uws/pe/inst/detail', { instId, pageCode: 0 }, token)).toMatchObject({ data: { instStatus: 2 } })
})

// Two rounds on one notice. Archived unfinished, the first project doesn't count as taken, so the
// notice can be collected again; archived after finishing, the second one does, and a third
// collect is refused.
it('lets a user start again from a notice whose bid was archived half-written', async () => {
  const { projSecId, projCode } = service.service.store.sections.all()[29]
  const collect = () => service.call(`${flow}/inst_start/collect`, { projSecId }, token)
  const [folder] = service.service.store.dataFolders.all()
  for (const finished of [false, true]) {
    const { data: { instId } } = await collect()
    await service.call(`${flow}/inst_start/update/inst/ent`, { instId, entId: folder.entId }, token)
    if (finished) await service.call(`${flow}/inst_mgr/doc_build/doc_build_finish`, { instId }, token)
    await service.call(`${flow}/inst_start/archive`, { instId }, token)
    expect((await service.call(`${flow}/inst_start/create/check`, { projCode, instId: 1 }, token)).data).toBe(finished)
  }
  expect(await collect()).toMatchObject({ code: 1001 })
})

// One requirement, level 1103, is met only by the first folder's 1102. Before a folder is chosen
// both folders count and the score is 100; with the second one chosen nothing matches and it is 0.
it('scores a tender by the qualifications in all of the user\'s data folders, or in the chosen one; higher ones than asked for count, too', async () => {
  const { store, nextId, transaction } = service.service
  const { projSecId } = store.sections.all()[28]
  const { userId } = userByPhone(service.service, '13800000002')!
  // Needs a user with at least two data folders.
  const [able, unable] = store.dataFolders.filter(folder => folder.userId === userId)
  transaction(() => {
    store.sections.patch(projSecId, { requirements: [{ qualifTypeName: '施工总承包', levels: [{ infCode: '1103', name: '二级' }] }] })
    // Seeded certificates have to go first, or they could meet the requirement for the wrong
    // folder.
    store.qualificationCertificates.removeWhere(({ entId }) => entId === able.entId || entId === unable.entId)
    store.qualificationCertificates.put({ id: nextId(), entId: able.entId, data: { ctfName: '一级', levels: ['1102'] } as CertificateData })
  })
  const { data: { instId } } = await service.call(`${flow}/inst_start/collect`, { projSecId }, token)
  // Undefined when the list lacks the project, so a missing row fails the test too.
  const score = async (path: 'inst/proj/all' | 'proj_bid_flow/inst_start/bid/list') =>
    (await service.call(`/lh-bidctr/uws/pe/${path}`, { pageSize: 100 }, token)).data.list.find(row => row.instId === instId)?.percentage
  expect(await score('proj_bid_flow/inst_start/bid/list')).toBe(100)
  await service.call(`${flow}/inst_start/update/inst/ent`, { instId, entId: unable.entId }, token)
  expect(await score('inst/proj/all')).toBe(0)
})

it('counts as many projects for a data folder as the list of all projects shows', async () => {
  const { data: folders } = await service.call('/lh-bidctr/uws/pe/pe_enterprise_inf_mgr/list_enterprise_alias', {}, token)
  const { data: { list } } = await service.call('/lh-bidctr/uws/pe/inst/proj/all', { pageSize: 1000 }, token)
  const shown = folders.map(({ entId }) => list.filter(row => row.entId === entId).length)
  expect(folders.map(folder => folder.projSumNum)).toEqual(shown)
  // Without this, zeros on both sides would pass as agreement.
  expect(Math.max(...shown)).toBeGreaterThan(0)
})

it('still names a deleted data folder in its projects, and creates a project only under an id that its user was given', async () => {
  // The top task is read before and after the deletion and has to have a folder chosen already.
  const row = async () => (await service.call('/lh-bidctr/uws/pe/inst/task/list', {}, token)).data.list[0]
  const { entId, enterpriseAlias } = await row()
  await service.call('/lh-bidctr/uws/pe/pe_enterprise_inf_mgr/delete_enterprise_alias', { entId: entId! }, token)
  expect(await row()).toMatchObject({ enterpriseAlias })
  expect(await row()).not.toHaveProperty('entId')

  // The cast lets the form go without its other fields; of the texts only the name is required.
  const create = async (instId: Id, who: string) =>
    (await service.call(`${flow}/inst_start/create`, { instId, projName: '村道修缮工程' } as RequestOf<`${typeof flow}/inst_start/create`>, who)).code
  const { data: instId } = await service.call(`${flow}/inst_start/generation/id`, {}, token)
  // The refusal comes before the id is used up, so its rightful user can still create the project
  // with it on the next line.
  expect(await create(instId, await service.signIn('13800000001'))).toBe(1001)
  expect(await create(instId, token)).toBe(0)
})
