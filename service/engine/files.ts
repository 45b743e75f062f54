import { createHash, randomBytes } from 'node:crypto'
import { createWriteStream } from 'node:fs'
import { mkdir, readFile, rename, rm, writeFile } from 'node:fs/promises'
import { extname, join } from 'node:path'
import { Transform, type Readable } from 'node:stream'
import { pipeline } from 'node:stream/promises'
import type { FileRef, StoredFile } from '@/contract/files'
import { Code, Refusal } from './answers'
import type { RecordFile, Stored, Table } from './database'
import { id, record, text } from './read'
import type { Settings } from './settings'

export interface FileRecord {
  fileId: number
  fileName: string
  byteSize: number
  /** The permission to read it: pictures load without headers. */
  key: string
  sha256: string
  userId?: number
  entId?: number
}

/** A file that has arrived and is not yet anybody's. */
export interface ReceivedFile {
  path: string
  fileName: string
  byteSize: number
  sha256: string
}

export interface FileOwner {
  userId?: number
  entId?: number
}

/** Files lie on disk under their id; the name that was sent is only ever told back. */
export class FileStore {
  constructor(
    private readonly folder: string,
    private readonly records: RecordFile,
    private readonly table: Table<FileRecord>,
    private readonly settings: Settings,
    private readonly address: () => string,
  ) {}

  async prepare(): Promise<void> {
    await rm(this.incoming, { recursive: true, force: true })
    await mkdir(this.incoming, { recursive: true })
  }

  async receive(stream: Readable, fileName: string): Promise<ReceivedFile> {
    const path = join(this.incoming, randomBytes(12).toString('hex'))
    const hash = createHash('sha256')
    let byteSize = 0
    const measure = new Transform({
      transform(chunk: Buffer, _encoding, done) {
        hash.update(chunk)
        byteSize += chunk.length
        done(null, chunk)
      },
    })
    await pipeline(stream, measure, createWriteStream(path))
    return { path, fileName: plainName(fileName), byteSize, sha256: hash.digest('hex') }
  }

  async receiveBytes(bytes: Uint8Array, fileName: string): Promise<ReceivedFile> {
    const path = join(this.incoming, randomBytes(12).toString('hex'))
    await writeFile(path, bytes)
    return { path, fileName: plainName(fileName), byteSize: bytes.length, sha256: createHash('sha256').update(bytes).digest('hex') }
  }

  /** Stores the file for its owner, whose storage may then be full. */
  async keep(file: ReceivedFile, owner: FileOwner): Promise<Stored<FileRecord>> {
    const { path, ...described } = file
    if (this.used(owner) + file.byteSize > this.settings.storageLimit) {
      await rm(path, { force: true })
      throw new Refusal(Code.STORAGE_FULL, '云端存储空间已满')
    }
    const fileId = this.records.transaction(() => this.records.nextId())
    await rename(path, this.path(fileId))
    return this.records.transaction(() =>
      this.table.put({ fileId, ...described, key: randomBytes(12).toString('hex'), ...owner }))
  }

  get(fileId: unknown): Stored<FileRecord> | undefined {
    return this.table.get(fileId)
  }

  /** The file that a request means: by its id, else by the key in its address. Its key must be right, or the file the owner's. */
  find(sent: unknown, owner: FileOwner = {}): Stored<FileRecord> | undefined {
    const ref = record(sent) as { [Field in keyof FileRef]: unknown }
    const [number, key] = addressParts(text(ref.url))
    const file = this.table.get(id(ref.fileId) || number)
    if (!file) return undefined
    const owned = (file.userId !== undefined && file.userId === owner.userId) || (file.entId !== undefined && file.entId === owner.entId)
    return owned || key === file.key ? file : undefined
  }

  /** How a stored file travels. */
  show(fileId: number): StoredFile
  show(fileId: number | undefined): StoredFile | undefined
  show(fileId: number | undefined): StoredFile | undefined {
    const file = fileId === undefined ? undefined : this.table.get(fileId)
    if (!file) return undefined
    const urlPath = `/files/${file.fileId}?k=${file.key}${extname(file.fileName)}`
    return {
      fileId: file.fileId,
      fileName: file.fileName,
      byteSize: file.byteSize,
      url: this.address() + encodeURI(urlPath),
      urlPath,
      bsiName: '',
      chnlCfgId: '',
      power: '',
    }
  }

  /** The address alone, for pictures: an empty record when there is none. */
  picture(fileId: number | undefined): { url?: string } {
    const file = this.show(fileId)
    return file ? { url: file.url } : {}
  }

  /** The file behind an address, when its key is right. */
  open(number: string, query: string): { file: Stored<FileRecord>, path: string } | undefined {
    const file = this.table.get(number)
    return file && withoutSuffix(query) === file.key ? { file, path: this.path(file.fileId) } : undefined
  }

  read(fileId: number): Promise<Buffer> {
    return readFile(this.path(fileId))
  }

  private get incoming(): string {
    return join(this.folder, 'incoming')
  }

  private path(fileId: number): string {
    return join(this.folder, String(fileId))
  }

  private used(owner: FileOwner): number {
    const mine = owner.entId !== undefined
      ? (file: Stored<FileRecord>) => file.entId === owner.entId
      : (file: Stored<FileRecord>) => file.userId === owner.userId && file.entId === undefined
    return this.table.filter(mine).reduce((sum, file) => sum + file.byteSize, 0)
  }
}

/** Only the last part of a name, whichever way its folders are parted. */
function plainName(name: string): string {
  return name.split(/[\\/]/).at(-1)!.replace(/[\x00-\x1f]/g, '').slice(-200) || 'file'
}

const withoutSuffix = (key: string) => key.split('.')[0]

function addressParts(url: string): [string, string] {
  const [, number = '', key = ''] = /\/files\/(\d+)\?k=([0-9a-f]+)/.exec(url) ?? []
  return [number, key]
}
