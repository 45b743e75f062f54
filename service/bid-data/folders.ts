/*
 * Manages the folders in which a personal user keeps records of several companies: listing with
 * project counts, adding, renaming, pinning and deleting. Every action starts from the viewer's
 * own folders, so another user's folder is answered as if it did not exist. A folder's `entId` is
 * also the owner id of the records inside it, which is why deleting a folder goes on to clear the
 * other tables. Projects carry a copy of the folder's names, and renaming updates that copy.
 */
import type { FolderServices } from '@/contract/bid-data/folders'
import { found, refuse } from '../engine/answers'
import type { Stored } from '../engine/database'
import type { Handlers, SignedIn } from '../engine/gateway'
import { id, number, required, text } from '../engine/read'
import { personalLists, timesOf } from '../projects/lists/contents'
import type { Service } from '../service'
import type { DataFolder } from './records'

const MOST_FOLDERS = 30
const [PINNED, UNPINNED] = [999, 100]

export const folders: Handlers<keyof FolderServices> = {
  '/lh-bidctr/uws/pe/pe_enterprise_inf_mgr/list_enterprise_alias': (call) => {
    const times = timesOf(call.clock)
    // The sort is stable, so the reversal decides among equals: A 100, B 999, C 100 become C, B, A
    // and then B, C, A. Pinned folders come first, and within each group the later rows lead.
    return foldersOf(call).reverse().sort((a, b) => b.sortNum - a.sortNum).map(({ userId: _, ...folder }) => {
      const projects = call.store.projects.filter(project => project.folder?.folderId === folder.entId && personalLists.all[1](project, times))
      // `projNum` counts only the running projects, `projSumNum` all that were found.
      return { ...folder, projNum: projects.filter(({ state }) => state === 'running').length, projSumNum: projects.length }
    })
  },

  '/lh-bidctr/uws/pe/pe_enterprise_inf_mgr/add_enterprise_alias': (call) => {
    // With 29 folders one more can be added; with 30 the request is refused before its names are
    // read.
    if (foldersOf(call).length >= MOST_FOLDERS) refuse(`已达上限，最多创建${MOST_FOLDERS}个企业资料`)
    call.store.dataFolders.put({ entId: call.nextId(), userId: call.viewer.userId, ...read(call), sortNum: UNPINNED })
  },

  '/lh-bidctr/uws/pe/pe_enterprise_inf_mgr/edit_enterprise_alias': (call) => {
    const { entId } = folderOf(call)
    // Read before the first write, so that a refused name leaves both the folder and its projects
    // as they were.
    const names = read(call)
    call.store.dataFolders.patch(entId, names)
    // Projects keep the name for the day when the folder is deleted.
    for (const { instId } of call.store.projects.filter(({ folder }) => folder?.folderId === entId))
      call.store.projects.patch(instId, { folder: { folderId: entId, ...names } })
  },

  '/lh-bidctr/uws/pe/pe_enterprise_inf_mgr/check_enterprise_alias': call => isFree(call, text(call.request.enterpriseAlias).trim()),

  '/lh-bidctr/uws/pe/pe_enterprise_inf_mgr/top_enterprise_alias': (call) => {
    // Whatever does not read as 999 unpins the folder, so no other sort number gets into the
    // table.
    call.store.dataFolders.patch(folderOf(call).entId, { sortNum: number(call.request.sortNum) === PINNED ? PINNED : UNPINNED })
  },

  '/lh-bidctr/uws/pe/pe_enterprise_inf_mgr/delete_enterprise_alias': (call) => {
    const { entId } = folderOf(call)
    call.store.dataFolders.remove(entId)
    removeData(call, entId)
  },
}

/** Deletes all records of a company or folder. */
export function removeData({ store }: Pick<Service, 'store'>, entId: number): void {
  // These are all the tables whose rows have an `entId` as owner. A new table of that kind has to
  // be added here, or its rows outlive their owner.
  const tables = [
    store.information, store.persons, store.personCertificates, store.qualificationCertificates, store.honourCertificates,
    store.creditCertificates, store.otherCertificates, store.achievements, store.finance,
  ]
  for (const table of tables) table.removeWhere(row => row.entId === entId)
}

type Asking = SignedIn & { request: { readonly entId?: unknown, readonly enterpriseAlias?: unknown, readonly remarks?: unknown } }

function foldersOf({ store, viewer }: SignedIn): Stored<DataFolder>[] {
  return store.dataFolders.filter(folder => folder.userId === viewer.userId)
}

function folderOf(call: Asking): Stored<DataFolder> {
  // Both ids are compared as text, since the one in the request is of unknown type.
  return found(foldersOf(call).find(folder => String(folder.entId) === id(call.request.entId)), '企业资料不存在或已删除')
}

function read(call: Asking): Pick<DataFolder, 'enterpriseAlias' | 'remarks'> {
  const enterpriseAlias = required(call.request.enterpriseAlias, '企业资料名称', 50)
  if (!isFree(call, enterpriseAlias)) refuse('企业资料名称重复')
  return { enterpriseAlias, remarks: text(call.request.remarks, 30) }
}

/** Whether none of the user's folders has the name, the one that is being edited aside. */
function isFree(call: Asking, enterpriseAlias: string): boolean {
  // Skipping the folder named in the request lets folder 12 be saved again under its own name, for
  // instance to change only the remarks. Names are compared exactly, so "ABC" and "abc" count as
  // different.
  return !foldersOf(call).some(folder => folder.enterpriseAlias === enterpriseAlias && String(folder.entId) !== id(call.request.entId))
}
