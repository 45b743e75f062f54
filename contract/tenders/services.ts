export type TenderServices = Record<never, never>
