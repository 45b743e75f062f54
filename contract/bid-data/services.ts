export type BidDataServices = Record<never, never>
