/** Bytes that a name may take: its folder, the mark of an unfinished download and a number behind it need room, too. */
const LONGEST = 200

const SUFFIX = /\.(?=\d*[a-z])[a-z\d]{2,8}$/i

/** Endings of scripts' and sites' names, which tell nothing about a file's type. */
const NO_FILE = /\.(jsp|php|aspx?|ashx|do|action|com|cn|net|org)$/i

const types: Record<string, string> = {
  'application/msword': '.doc',
  'application/vnd.openxmlformats-officedocument.wordprocessingml.document': '.docx',
  'application/vnd.ms-excel': '.xls',
  'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet': '.xlsx',
  'application/vnd.ms-powerpoint': '.ppt',
  'application/vnd.openxmlformats-officedocument.presentationml.presentation': '.pptx',
  'application/pdf': '.pdf',
  'application/zip': '.zip',
  'application/x-zip-compressed': '.zip',
  'application/vnd.rar': '.rar',
  'application/x-rar-compressed': '.rar',
  'application/x-7z-compressed': '.7z',
  'text/plain': '.txt',
  'text/csv': '.csv',
  'text/html': '.html',
  'image/jpeg': '.jpg',
  'image/png': '.png',
  'video/mp4': '.mp4',
}

/** The name as every system takes it, with the suffix that the file's addresses or its type tell where it has none. */
export function fileNameOf(name: string, addresses: readonly string[], type: string): string {
  const written = name.replace(/\s+/g, ' ').replace(/[\p{Cc}\p{Cf}\p{Cs}]/gu, '').replace(/[<>:"/\\|?*]/g, '_')
  const whole = written.replace(/[. ]+$/, '')
  const own = suffixIn(whole)
  const stem = trim(shorten(trim(whole.slice(0, whole.length - own.length))))
  if (!stem) return ''
  // Windows keeps these for devices, whatever follows them.
  const reserved = /^(con|prn|aux|nul|(com|lpt)[\d¹²³]) *(\.|$)/i.test(stem)
  return (reserved ? '_' : '') + stem + (own || suffixOf(addresses) || types[type] || '')
}

export const suffixIn = (name: string): string => SUFFIX.exec(name)?.[0] ?? ''

const trim = (name: string) => name.replace(/^[. ]+|[. ]+$/g, '')

/** Where the cut goes through a character, the sign for an unreadable one is left over and removed. */
const shorten = (name: string) => Buffer.from(name).subarray(0, LONGEST).toString().replace(/\uFFFD+$/, '')

/** Many addresses name the file in their query only. */
function suffixOf(addresses: readonly string[]): string | undefined {
  const parts = addresses.map(address => new URL(address)).flatMap(({ pathname, searchParams }) => [pathname, ...searchParams.values()])
  return parts.map(part => SUFFIX.exec(part)?.[0]).find(suffix => suffix && !NO_FILE.test(suffix))
}
