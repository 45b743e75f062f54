import { useAreaStore } from './area'
import { useDictStore } from './dict'
import { useDownload } from './download'
import { useGraphicalStore } from './graphical'
import { useMessageStore } from './message'
import { useTagsViewStore } from './tags-view'
import { useUserStore } from './user'

/** All shared stores at once. */
export const useStore = () => ({
  areaStore: useAreaStore(),
  dictStore: useDictStore(),
  downloadStore: useDownload(),
  graphicalStore: useGraphicalStore(),
  messageStore: useMessageStore(),
  tagsViewStore: useTagsViewStore(),
  userStore: useUserStore(),
})
