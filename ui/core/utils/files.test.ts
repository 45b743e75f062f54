/*
 * Checks how file names lead to pictures and icons, and how stored files turn into the lists of
 * upload controls and back.
 */
import { expect, it } from 'vitest'
import { getFileList, getFileTypeImages, handleSingleFileReceive, handleSingleFileSend, nameWithSuffix, setFileList, svgSuffixName } from './files'

it('tells kinds of files by the exact suffix', () => {
  // Suffixes are compared as written: `PDF` and `gz` are in no list and share the picture for
  // unknown files with the empty name. A bare `pdf` counts as its own suffix.
  const pictures = ['a.docx', 'b.doc', 'c.PDF', 'd.tar.gz', '', 'pdf'].map(getFileTypeImages)
  expect(pictures[0]).toBe(pictures[1])
  expect(pictures[2]).toBe(pictures[3])
  expect(pictures[2]).toBe(pictures[4])
  expect(new Set(pictures).size).toBe(3)
  expect(['jpeg', '7z', 'gz'].map(svgSuffixName)).toEqual(['file-jpg', 'file-zip', 'file-none'])
})

it('adds the suffix that a name lacks', () => {
  expect([['投标函 V2.0', 'docx'], ['清单.XLSX', 'xlsx'], ['', 'pdf']].map(([name, suffix]) => nameWithSuffix(name, suffix))).toEqual(['投标函 V2.0.docx', '清单.XLSX', ''])
})

it('passes stored files to uploads and back', () => {
  const file = { fileId: 1, url: '/f', urlPath: '/p', fileName: '函.pdf' }
  expect(setFileList({ files: [file] }, 'files')).toEqual([{ url: '/f', name: '函.pdf' }])
  expect(setFileList({ files: null }, 'files')).toEqual([])
  // The control's current `name` replaces the stored `fileName`, and fields that aren't stored,
  // such as `byteSize`, are dropped.
  expect(getFileList({ getFileList: () => [{ ...file, name: '新.pdf', byteSize: 3 }] })).toEqual([{ ...file, fileName: '新.pdf' }])
  expect(getFileList(undefined)).toEqual([])
  expect(handleSingleFileSend(handleSingleFileReceive(file))).toEqual(file)
  expect(handleSingleFileReceive({})).toEqual([])
  expect(handleSingleFileSend([{}])).toEqual({})
})
