import type { Nothing } from '@/contract/envelope'
import type { ReplyOf, RequestOf, ServicePath } from '@/contract/services'
import type { Viewer } from '../accounts/tokens'
import { viewerOf } from '../accounts/tokens'
import type { Service } from '../service'
import { Answer, Code, Refusal } from './answers'

/** A request as it arrives: its fields have the contract's names, but may hold anything (see read.ts). */
export type Incoming<Request> = { readonly [Field in KeysOf<Request>]?: unknown }

type KeysOf<Union> = Union extends unknown ? keyof Union : never

type Zone<Path> = Path extends `/${string}/${infer Name}/${string}` ? Name : never

export interface Call<Path extends ServicePath = ServicePath> extends Service {
  request: Incoming<RequestOf<Path>>
  /** Who asks. Nobody need be signed in for paths in the zone `pws`. */
  viewer: Zone<Path> extends 'pws' ? Viewer | undefined : Viewer
}

/** A call whose handler needs no more than its signed-in viewer. */
export type SignedIn = Service & { viewer: Viewer }

export type Result<Reply> = Reply extends Nothing ? (Nothing extends Reply ? void | Answer : Reply | Answer) : Reply | Answer

/** Lists that the contract lets a reply leave out: this service always sends them. */
type Full<Reply> = Reply extends null ? never : Reply & { [Name in keyof Reply as NonNullable<Reply[Name]> extends unknown[] ? Name : never]-?: NonNullable<Reply[Name]> }
export type Sent<Path extends ServicePath> = Full<ReplyOf<Path>>

/**
 * A handler runs inside one transaction: throwing undoes what it wrote. Of an async handler, only the part up to its first
 * `await` does so, and what that wrote stays whatever happens later. Behind it, the handler writes through `call.transaction`.
 */
export type Handler<Path extends ServicePath> = (call: Call<Path>) => Result<ReplyOf<Path>> | Promise<Result<ReplyOf<Path>>>

export type Handlers<Path extends ServicePath> = { [Each in Path]: Handler<Each> }

/** A handler whose path is known only while it runs. */
type AnyHandler = (call: Service & { request: object, viewer: Viewer | undefined }) => unknown

export class Gateway {
  private readonly handlers: ReadonlyMap<string, AnyHandler>

  constructor(private readonly service: Service, handlers: object) {
    this.handlers = new Map(Object.entries(handlers) as [string, AnyHandler][])
  }

  /** Answers one request, whatever it holds. */
  async answer(path: string, token: string | undefined, request: object): Promise<Answer> {
    try {
      const handler = this.find(path)
      const viewer = viewerOf(this.service, token, path.split('/')[2] !== 'pws')
      return await this.run(handler, request, viewer)
    } catch (error) {
      if (error instanceof Refusal) return new Answer(error.code, error.message)
      console.error(`[service] ${path}`, error)
      return new Answer(Code.FAULT, '服务内部错误')
    }
  }

  private find(path: string): AnyHandler {
    const handler = this.handlers.get(path)
    if (!handler) throw new Refusal(Code.UNKNOWN_PATH, '未知的服务路径')
    return handler
  }

  private async run(handler: AnyHandler, request: object, viewer: Viewer | undefined): Promise<Answer> {
    const result = await this.service.transaction(() => handler({ ...this.service, request, viewer }))
    return result instanceof Answer ? result : new Answer(Code.DONE, 'success', result === undefined ? {} : result)
  }

  /** Runs a request without a network, for the sample data: fails loudly where a client would see a refusal. */
  async act<Path extends ServicePath>(path: Path, request: RequestOf<Path>, viewer?: Viewer): Promise<Sent<Path>> {
    const answer = await this.run(this.find(path), request as object, viewer)
    if (answer.code !== Code.DONE) throw new Refusal(answer.code, answer.message)
    return answer.data as Sent<Path>
  }
}
