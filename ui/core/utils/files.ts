import type { FileRef } from '@/contract/files'
import FileDoc from '../assets/files/doc.svg'
import FileImg from '../assets/files/img.svg'
import FileNone from '../assets/files/none.svg'
import FilePdf from '../assets/files/pdf.svg'
import FilePpt from '../assets/files/ppt.svg'
import FileTxt from '../assets/files/txt.svg'
import FileXls from '../assets/files/xls.svg'
import FileZip from '../assets/files/zip.svg'
import type { IconName } from '../icons/drawings'
import { ASSET_URL } from '../settings'

const kinds: { suffixes: string[], icon: IconName, picture: string }[] = [
  { suffixes: ['xls', 'xlsx'], icon: 'file-xls', picture: FileXls },
  { suffixes: ['jpg', 'png', 'jpeg'], icon: 'file-jpg', picture: FileImg },
  { suffixes: ['txt'], icon: 'file-txt', picture: FileTxt },
  { suffixes: ['rar', 'zip', '7z', 'tar'], icon: 'file-zip', picture: FileZip },
  { suffixes: ['doc', 'docx'], icon: 'file-doc', picture: FileDoc },
  { suffixes: ['ppt', 'pptx'], icon: 'file-ppt', picture: FilePpt },
  { suffixes: ['pdf'], icon: 'file-pdf', picture: FilePdf },
]

const kindOf = (suffix: string) => kinds.find(kind => kind.suffixes.includes(suffix))

/** What follows the last point, or the whole name. */
export function getFileSuffixName(fileName: string): string {
  return fileName.slice(fileName.lastIndexOf('.') + 1)
}

/** Some records keep the suffix beside the name. */
export function nameWithSuffix(name = '', suffix = ''): string {
  return !name || !suffix || name.toLowerCase().endsWith(`.${suffix.toLowerCase()}`) ? name : `${name}.${suffix}`
}

/** The address of the picture for a file of this name. */
export function getFileTypeImages(fileName: string | null | undefined): string {
  return kindOf(getFileSuffixName(fileName ?? ''))?.picture ?? FileNone
}

/** The icon for files of this suffix. */
export function svgSuffixName(suffix: string): IconName {
  return kindOf(suffix)?.icon ?? 'file-none'
}

/** The stored files of a record's field, as upload controls take them to begin with. */
export function setFileList<Field extends string>(record: { [Name in Field]?: unknown }, field: Field): { url?: string, name?: string }[] {
  const files: unknown = record[field]
  return Array.isArray(files) ? files.map(({ url, fileName }: FileRef) => ({ url, name: fileName })) : []
}

/** The files of an upload control, as they are stored. */
export function getFileList(control: { getFileList: () => (FileRef & { name?: string })[] } | null | undefined): FileRef[] {
  return control?.getFileList().map(({ fileId, url, urlPath, name }) => ({ fileId, url, urlPath, fileName: name })) ?? []
}

/** For uploads of one file, which hold it as a list. */
export function handleSingleFileReceive<File extends FileRef>(file: File | null | undefined): File[] {
  return file?.url ? [file] : []
}

export function handleSingleFileSend<File extends FileRef>(list: File[] | null | undefined): File | Partial<File> {
  return list?.[0]?.url ? list[0] : {}
}

/** An interface picture in the asset store. */
export function assembleCDNaddr(path: string): string {
  return `${ASSET_URL}/windows/assets/${path}`
}
