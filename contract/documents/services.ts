export type DocumentServices = Record<never, never>
