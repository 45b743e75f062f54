// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { ref } from 'vue'
import type { StoredFile } from '@/contract/files'
import { generationDownLoadUrl } from '@/ui/core/api/bid-flow/project'
import { fetchTransferFiles } from '@/ui/core/api/files'
import LhProjectFilesList from './LhProjectFilesList.vue'

/**
 * Vitest hoists `vi.mock` above the imports, so the mock may read this ref only inside
 * `useManageVersions`, which runs once the component is mounted.
 */
const isPersonalVersion = ref(false)
vi.mock('@/ui/frame/useManageVersions', () => ({ useManageVersions: () => ({ isPersonalVersion }) }))
vi.mock('@/ui/core/page', () => ({ usePage: () => ({ shown: ref(true) }) }))
vi.mock('./useNavigate', () => ({ useNavigate: () => ({}) }))
vi.mock('./downloadProjectFile', () => ({ downloadFrom: vi.fn() }))
vi.mock('@/ui/core/api/files', () => ({ fetchTransferFiles: vi.fn() }))
vi.mock('@/ui/core/api/bid-flow/project', () => ({ generationDownLoadUrl: vi.fn() }))

/**
 * The index serves as `fileId`, so `d.zip` has 3. The names include an upper-case extension and
 * one without any.
 */
const files = ['a.docx', 'b.PDF', 'c.txt', 'd.zip', 'e', 'f.png'].map((fileName, fileId) => ({ fileId, fileName, urlPath: `/${fileId}` }) as StoredFile)
const draw = () => mount(LhProjectFilesList, { props: { list: files } }).findAll('li')

it('offers a preview only for types of files that can be previewed', () => {
  // In the order of `files`, only `a.docx` and `f.png` get the preview button.
  expect(draw().map(row => row.find('[title=预览]').exists())).toEqual([true, false, false, false, false, true])
})

it('downloads a file through the request of the edition in use, enterprise or personal', async () => {
  // Relies on the download button being the last in its row.
  await draw()[3]!.findAll('button').at(-1)!.trigger('click')
  expect(generationDownLoadUrl).toHaveBeenCalledWith({ fileId: 3 })
  // The ref isn't reset, so a test added below would start in the personal edition.
  isPersonalVersion.value = true
  await draw()[3]!.findAll('button').at(-1)!.trigger('click')
  // The personal request gets the whole file, the enterprise one only its id.
  expect(fetchTransferFiles).toHaveBeenCalledWith({ file: files[3] })
})
