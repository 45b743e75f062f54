/** The folder of a file, by its path on Windows or another system. At the top of a drive it keeps its separator, as in "D:\". */
export function folderOf(path: string): string {
  const end = Math.max(path.lastIndexOf('/'), path.lastIndexOf('\\'))
  const folder = path.slice(0, Math.max(0, end))
  return /^([a-z]:)?$/i.test(folder) ? path.slice(0, end + 1) : folder
}
