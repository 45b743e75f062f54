import type { PersonalPath } from '@/contract/projects/editions'
import type { ServicePath } from '@/contract/services'
import type { Handlers } from '../../engine/gateway'
import { memberActor, personalActor, type ActorOf } from './actor'

type TwinPath = { [Path in ServicePath]: PersonalPath<Path> extends ServicePath ? Path : never }[ServicePath]

/** One set of handlers for a path of the enterprise edition and its personal twin: only who acts differs. */
export function bothEditions<Path extends TwinPath>(
  handlersFor: (actorOf: ActorOf) => Handlers<Path>,
): Handlers<Path | (PersonalPath<Path> & ServicePath)> {
  const personal = Object.entries(handlersFor(personalActor)).map(([path, handler]) => [path.replace('/uws/', '/uws/pe/'), handler])
  return { ...handlersFor(memberActor), ...Object.fromEntries(personal) }
}
