import { onScopeDispose } from 'vue'

/** Addresses under which picked files can be shown before they are stored, for as long as the component lives. */
export function useLocalUrls(): (file: File) => string {
  const urls = new Map<File, string>()
  onScopeDispose(() => urls.forEach(url => URL.revokeObjectURL(url)))
  return (file) => {
    const url = urls.get(file) ?? URL.createObjectURL(file)
    urls.set(file, url)
    return url
  }
}
