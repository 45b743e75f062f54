import type { Id } from '@/contract/envelope'
import type { ProjectDetail } from '@/contract/projects/project'
import { useUserStore } from '@/ui/core/stores/user'
import type { useProject } from '../../useProject'

type Project = ReturnType<typeof useProject<ProjectDetail>>

/** Tells by a project's dynamics whether others have gone on with it since the state that its viewer sees. */
export function useUnseen(project: Project) {
  const user = useUserStore()
  let seen: Id[] | undefined

  /** What others have done by now. Their comments change nothing. */
  function events({ detail, dynamics }: Project = project): Id[] | undefined {
    // An entry names who acted and no more: a colleague may bear the same name.
    const isShared = detail.data?.projUsers?.some(({ userId, realName }) => realName === user.userName && String(userId) !== String(user.userId))
    return dynamics.data
      ?.filter(({ realName, opParams }) => !opParams?.commentContent && (isShared || realName !== user.userName))
      .map(({ dynamicId }) => dynamicId)
  }

  const isOutdated = (present = project) => !!events(present)?.some(event => !seen?.includes(event))

  /** Notes what others had done when the state on display was asked for. Tells whether that is more than at the state before. */
  function see(known: Id[]): boolean {
    const former = seen
    seen = known
    return !!former && known.some(event => !former.includes(event))
  }

  return { events, isOutdated, see }
}
