import type { Id } from '@/contract/envelope'
import type { ProjectDetail } from '@/contract/projects/project'
import { useUserStore } from '@/ui/core/stores/user'
import type { useProject } from '../../useProject'

type Project = ReturnType<typeof useProject<ProjectDetail>>

/** Tells from a project's activity feed whether others have worked on it since the state that the user sees. */
export function useUnseen(project: Project) {
  const user = useUserStore()
  let seen: Id[] | undefined

  /** Ids of what others have done on the project. Their comments don't count. */
  function events({ detail, dynamics }: Project = project): Id[] | undefined {
    // An entry of the feed has only the name of who acted, and a colleague may have the user's name.
    const isShared = detail.data?.projUsers?.some(({ userId, realName }) => realName === user.userName && String(userId) !== String(user.userId))
    return dynamics.data
      ?.filter(({ realName, opParams }) => !opParams?.commentContent && (isShared || realName !== user.userName))
      .map(({ dynamicId }) => dynamicId)
  }

  const isOutdated = (present = project) => !!events(present)?.some(event => !seen?.includes(event))

  /** Remembers what others had done when the state on display was requested. Answers whether that is more than the last time. */
  function see(known: Id[]): boolean {
    const former = seen
    seen = known
    return !!former && known.some(event => !former.includes(event))
  }

  return { events, isOutdated, see }
}
