export type ProjectServices = Record<never, never>
