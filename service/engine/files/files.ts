import { attempt } from 'lodash-es'
import { createHash, randomBytes } from 'node:crypto'
import { copyFileSync, createWriteStream, linkSync, mkdirSync, rmSync, writeFileSync } from 'node:fs'
import { readFile, rm } from 'node:fs/promises'
import { join } from 'node:path'
import { Transform, type Readable } from 'node:stream'
import { finished, pipeline } from 'node:stream/promises'
import type { FileRef, StoredFile, UploadPermission } from '@/contract/files'
import { Code, found, refuse, Refusal } from '../answers'
import type { RecordFile, Stored, Table } from '../database'
import { id, list, record, text } from '../read'
import type { Settings } from '../settings'
import { moveFile } from './move-file'

const PERMISSION_LIFE = 600_000

export interface FileRecord {
  fileId: number
  fileName: string
  byteSize: number
  /** The permission to read it: pictures load without headers. */
  key: string
  sha256: string
  userId?: number
  entId?: number
  /** Made by the service itself: such a file takes nothing of its owner's storage. */
  made?: boolean
  /** What the upload was for, as sent. */
  code?: string
  bsiId?: string
}

/** A file that has arrived and is not yet anybody's. A class, so that no text in a request passes for one. */
export class ReceivedFile {
  constructor(
    readonly path: string,
    readonly fileName: string,
    readonly byteSize: number,
    readonly sha256: string,
  ) {}
}

export interface FileOwner {
  userId?: number
  entId?: number
}

/** Files lie on disk under their id, never under the name that was sent. */
export class FileStore {
  private readonly permissions = new Map<string, { owner: FileOwner, end: number }>()

  constructor(
    private readonly folder: string,
    private readonly records: RecordFile,
    private readonly table: Table<FileRecord>,
    private readonly settings: Settings,
    private readonly address: () => string,
  ) {
    rmSync(this.incoming, { recursive: true, force: true })
    mkdirSync(this.incoming, { recursive: true })
  }

  async receive(stream: Readable, fileName: string): Promise<ReceivedFile> {
    const path = this.arrival()
    const hash = createHash('sha256')
    let byteSize = 0
    const measure = new Transform({
      transform(chunk: Buffer, _encoding, done) {
        hash.update(chunk)
        byteSize += chunk.length
        done(null, chunk)
      },
    })
    try {
      await pipeline(stream.iterator({ destroyOnReturn: false }), measure, createWriteStream(path))
    } catch (error) {
      await rm(path, { force: true })
      // A browser reads the answer, such as that the disk is full, only after it has sent everything.
      await finished(stream.resume()).catch(() => undefined)
      throw error
    }
    return new ReceivedFile(path, fileName, byteSize, hash.digest('hex'))
  }

  /** Stores an upload for its owner, whose storage may be full. */
  keep(upload: unknown, owner: FileOwner, purpose: Pick<FileRecord, 'code' | 'bsiId'> = {}): Stored<FileRecord> {
    const { path, fileName, byteSize, sha256 } = found(upload instanceof ReceivedFile && upload, '请选择要上传的文件')
    if (!fileName.trim()) refuse('文件名不能为空')
    if (this.used(owner) + byteSize > this.settings.storageLimit) throw new Refusal(Code.STORAGE_FULL, '云端存储空间已满')
    return this.put({ fileName, byteSize, sha256, ...owner, ...purpose }, arrival => moveFile(path, arrival))
  }

  /** Lets the owner post one file to the storage host. */
  permit(owner: FileOwner): UploadPermission {
    const signature = randomBytes(24).toString('hex')
    const now = Date.now()
    for (const [other, { end }] of this.permissions) if (end < now) this.permissions.delete(other)
    this.permissions.set(signature, { owner, end: now + PERMISSION_LIFE })
    return { host: `${this.address()}/files`, key: 'upload', policy: 'single', accessid: 'client', callback: '', signature }
  }

  keepPermitted(upload: unknown, signature: unknown): Stored<FileRecord> {
    const permission = this.permissions.get(text(signature))
    this.permissions.delete(text(signature))
    const { owner } = found(permission && permission.end > Date.now() && permission, '上传凭证已失效，请重新上传')
    return this.keep(upload, owner)
  }

  /** Removes what an upload left behind when nobody kept it. */
  async discard(upload: unknown): Promise<void> {
    if (upload instanceof ReceivedFile) await rm(upload.path, { force: true })
  }

  /** Stores a file that the service itself has made, under a title, in which slashes stand for no folders. */
  add(bytes: Uint8Array, title: string, owner: FileOwner = {}): Stored<FileRecord> {
    return this.put({ fileName: title.replace(/[\\/]/g, '-'), byteSize: bytes.length, sha256: sha256Of(bytes), made: true, ...owner }, arrival => writeFileSync(arrival, bytes))
  }

  /** Another file with the same content, for an owner of its own. Stored files never change, so most disks need to hold the content only once. */
  copy(fileId: number, owner: FileOwner, title?: string): Stored<FileRecord> {
    const { fileName, byteSize, sha256 } = found(this.get(fileId))
    return this.put({ fileName: title?.replace(/[\\/]/g, '-') ?? fileName, byteSize, sha256, made: true, ...owner }, (arrival) => {
      try {
        linkSync(this.path(fileId), arrival)
      } catch {
        copyFileSync(this.path(fileId), arrival)
      }
    })
  }

  async remove(fileId: number): Promise<void> {
    this.records.transaction(() => this.table.remove(fileId))
    await rm(this.path(fileId), { force: true })
  }

  get(fileId: unknown): Stored<FileRecord> | undefined {
    return this.table.get(fileId)
  }

  /** The file that a request means: by its id, else by its address. The key in the address must be right, or the file must belong to the caller. */
  find(sent: unknown, caller: FileOwner = {}): Stored<FileRecord> | undefined {
    const ref = record(sent) as { [Field in keyof FileRef]: unknown }
    const [number, key] = addressParts(text(ref.url))
    const file = this.table.get(id(ref.fileId)) ?? this.table.get(number)
    if (!file) return undefined
    const owned = (file.userId !== undefined && file.userId === caller.userId) || (file.entId !== undefined && file.entId === caller.entId)
    return owned || key === file.key ? file : undefined
  }

  /** Ids of the files that a request hands back, to be stored in its record. Empty entries stand for no file. */
  references(sent: unknown, caller: FileOwner): number[] {
    return list(sent)
      .filter(entry => Object.values(record(entry)).some(Boolean))
      .map(entry => found(this.find(entry, caller), '附件不存在或已失效，请重新上传').fileId)
  }

  /** A stored file as clients get it. */
  show(fileId: number): StoredFile
  show(fileId: number | undefined): StoredFile | undefined
  show(fileId: number | undefined): StoredFile | undefined {
    const file = fileId === undefined ? undefined : this.table.get(fileId)
    if (!file) return undefined
    const urlPath = `/files/${file.fileId}?k=${file.key}${suffixOf(file.fileName)}`
    return {
      fileId: file.fileId,
      fileName: file.fileName,
      byteSize: file.byteSize,
      url: this.address() + urlPath,
      urlPath,
      bsiName: '',
      chnlCfgId: '',
      power: '',
    }
  }

  showAll(fileIds: readonly number[] = []): StoredFile[] {
    return fileIds.flatMap(fileId => this.show(fileId) ?? [])
  }

  /** The address alone, for pictures: an empty record when there is none. */
  picture(fileId: number | undefined): { url?: string } {
    const file = this.show(fileId)
    return file ? { url: file.url } : {}
  }

  /** The file behind an address, when its key is right. */
  open(number: string, key: string) {
    const file = this.table.get(number)
    return file && key.split('.')[0] === file.key ? this.content(file.fileId) : undefined
  }

  /** What to send of a stored file. */
  content(fileId: number) {
    const { fileName, byteSize, sha256 } = found(this.table.get(fileId))
    return { path: this.path(fileId), fileName, byteSize, tag: sha256 }
  }

  read(fileId: number): Promise<Buffer> {
    return readFile(this.path(fileId))
  }

  /** Stores a record with its content, which `fill` writes, or neither: half a file would keep a full disk full. */
  private put(file: Omit<FileRecord, 'fileId' | 'key'>, fill: (arrival: string) => void): Stored<FileRecord> {
    return this.records.transaction(() => {
      const stored = this.table.put({
        ...file, fileName: plainName(file.fileName), fileId: this.records.nextId(), key: randomBytes(12).toString('hex'),
      })
      const [arrival, place] = [this.arrival(), this.path(stored.fileId)]
      this.records.whenUndone(() => {
        for (const path of [arrival, place]) attempt(() => rmSync(path, { force: true }))
      })
      fill(arrival)
      moveFile(arrival, place)
      return stored
    })
  }

  private get incoming(): string {
    return join(this.folder, 'incoming')
  }

  private arrival(): string {
    return join(this.incoming, randomBytes(12).toString('hex'))
  }

  private path(fileId: number): string {
    return join(this.folder, String(fileId))
  }

  private used(owner: FileOwner): number {
    const mine = owner.entId !== undefined
      ? (file: Stored<FileRecord>) => file.entId === owner.entId
      : (file: Stored<FileRecord>) => file.userId === owner.userId && file.entId === undefined
    return this.table.filter(file => !file.made && mine(file)).reduce((sum, file) => sum + file.byteSize, 0)
  }
}

/** Only the last part of a name, however its folders are separated, and without halves of characters. */
function plainName(name: string): string {
  const last = name.split(/[\\/]/).at(-1)!.replace(/[\x00-\x1f]/g, '').slice(-200)
  return Buffer.from(last).toString() || 'file'
}

/** Addresses end in the suffix, which is how screens tell kinds of files apart. */
function suffixOf(fileName: string): string {
  return /\.\w+$/.exec(fileName)?.[0] ?? ''
}

export function sha256Of(content: Uint8Array | string): string {
  return createHash('sha256').update(content).digest('hex')
}

function addressParts(url: string): [string, string] {
  const [, number = '', key = ''] = /\/files\/(\d+)\?k=([0-9a-f]+)/.exec(url) ?? []
  return [number, key]
}
