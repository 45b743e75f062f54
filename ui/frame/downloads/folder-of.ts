/** Where a file lies, by the path that either kind of system writes. At the top of a drive the separator belongs to the name. */
export function folderOf(path: string): string {
  const end = Math.max(path.lastIndexOf('/'), path.lastIndexOf('\\'))
  const folder = path.slice(0, Math.max(0, end))
  return /^([a-z]:)?$/i.test(folder) ? path.slice(0, end + 1) : folder
}
