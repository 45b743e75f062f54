import Database from 'libsql'

const FIRST_ID = 10_000

/** A stored record is replaced, never changed in place: an undone write then finds the old one whole. */
export type Stored<Row> = Readonly<Row>

/**
 * Records lie in memory, where lists of thousands are filtered in a few milliseconds, and each write
 * goes to the file before its request is answered.
 */
export class Table<Row extends object> {
  private readonly rows = new Map<string, Stored<Row>>()

  constructor(
    private readonly file: RecordFile,
    readonly name: string,
    private readonly key: keyof Row & string,
  ) {
    for (const { id, record } of file.load(name)) this.rows.set(id, JSON.parse(record))
  }

  get(id: unknown): Stored<Row> | undefined {
    return this.rows.get(String(id))
  }

  all(): Stored<Row>[] {
    return [...this.rows.values()]
  }

  entries(): [string, Stored<Row>][] {
    return [...this.rows]
  }

  find(test: (row: Stored<Row>) => boolean): Stored<Row> | undefined {
    for (const row of this.rows.values()) if (test(row)) return row
    return undefined
  }

  filter(test: (row: Stored<Row>) => boolean): Stored<Row>[] {
    const found: Stored<Row>[] = []
    for (const row of this.rows.values()) if (test(row)) found.push(row)
    return found
  }

  get size(): number {
    return this.rows.size
  }

  /** Adds the record, or puts it in the place of the one with the same key. */
  put(row: Row): Stored<Row> {
    this.write(String(row[this.key]), row)
    return row
  }

  /** Changes the given fields; `undefined` takes a field away. */
  patch(id: unknown, change: Partial<Row>): Stored<Row> {
    const row = this.get(id)
    if (!row) throw new Error(`${this.name} ${String(id)} is not stored`)
    return this.put({ ...row, ...change })
  }

  remove(id: unknown): void {
    if (this.rows.has(String(id))) this.write(String(id), undefined)
  }

  removeWhere(test: (row: Stored<Row>) => boolean): void {
    for (const row of this.filter(test)) this.remove(row[this.key])
  }

  private write(id: string, row: Stored<Row> | undefined) {
    const before = this.rows.get(id)
    this.file.write(this.name, id, row && JSON.stringify(row), () => this.set(id, before))
    this.set(id, row)
  }

  private set(id: string, row: Stored<Row> | undefined) {
    if (row) this.rows.set(id, row)
    else this.rows.delete(id)
  }
}

/** The file under all tables, and the transaction that a request's writes share. */
export class RecordFile {
  private readonly db: Database.Database
  private readonly insert: Database.Statement
  private readonly delete: Database.Statement
  private readonly count: Database.Statement
  private lastId: number
  private undo: (() => void)[] | undefined
  private readonly kinds = new Set<string>()

  constructor(path: string) {
    this.db = new Database(path)
    try {
      this.db.exec(`
        PRAGMA journal_mode = WAL;
        PRAGMA synchronous = NORMAL;
        CREATE TABLE IF NOT EXISTS record (kind TEXT, id TEXT, record TEXT NOT NULL, PRIMARY KEY (kind, id));
        CREATE TABLE IF NOT EXISTS sequence (last INTEGER NOT NULL);
        INSERT INTO sequence SELECT ${FIRST_ID} WHERE NOT EXISTS (SELECT 1 FROM sequence);
        SELECT max(length(record)) FROM record WHERE kind > '';
      `)
    } catch (error) {
      // A broken file is set aside, which Windows refuses while it is open. A statement prepared below would hold it open, so all records are read before.
      this.db.close()
      throw error
    }
    // An upsert keeps the row's place, so that records come back in the order in which they were made.
    this.insert = this.db.prepare(`INSERT INTO record (kind, id, record) VALUES (?, ?, ?)
      ON CONFLICT (kind, id) DO UPDATE SET record = excluded.record`)
    this.delete = this.db.prepare('DELETE FROM record WHERE kind = ? AND id = ?')
    this.count = this.db.prepare('UPDATE sequence SET last = ?')
    this.lastId = (this.db.prepare('SELECT last FROM sequence').get() as { last: number }).last
  }

  /** One sequence for all records: the client looks people and departments up in one tree by id alone. */
  nextId(): number {
    this.lastId += 1
    this.count.run(this.lastId)
    return this.lastId
  }

  load(kind: string): { id: string, record: string }[] {
    if (this.kinds.has(kind)) throw new Error(`Two tables are named ${kind}`)
    this.kinds.add(kind)
    return this.db.prepare('SELECT id, record FROM record WHERE kind = ? ORDER BY rowid').all(kind) as { id: string, record: string }[]
  }

  write(kind: string, id: string, record: string | undefined, undo: () => void): void {
    if (!this.undo) throw new Error(`${kind} ${id} was written outside a transaction`)
    this.undo.push(undo)
    if (record === undefined) this.delete.run(kind, id)
    else this.insert.run(kind, id, record)
  }

  /** What else the transaction under way has to take back when it fails. A step must not throw: the steps behind it would be left out. */
  whenUndone(step: () => void): void {
    this.undo?.push(step)
  }

  /** All writes of `work` are kept, or none when it throws. They are on the disk before its result is returned. */
  transaction<Result>(work: () => Result): Result {
    if (this.undo) return work()
    const undo: (() => void)[] = []
    this.undo = undo
    try {
      this.db.exec('BEGIN')
      const result = work()
      this.db.exec('COMMIT')
      return result
    } catch (error) {
      for (const step of undo.reverse()) step()
      // On a full disk the database has rolled back by itself.
      if (this.db.inTransaction) this.db.exec('ROLLBACK')
      throw error
    } finally {
      this.undo = undefined
    }
  }

  /** Leaves all records in the file itself, so that it can be copied without its journal. */
  close(): void {
    try {
      this.db.exec('PRAGMA wal_checkpoint(TRUNCATE)')
    } catch (error) {
      console.error('[service] The journal of the data file stays until the next start', error)
    }
    this.db.close()
  }
}
