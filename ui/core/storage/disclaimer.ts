import { localEntry } from './local'

const protocolStatus = localEntry<boolean>('PROTOCOL_STATUS')

/** Whether the user has accepted the disclaimer that stands before creating bid projects. */
export const getProtocolStatus = (): boolean => protocolStatus.get() ?? false
export const setProtocolStatus = protocolStatus.set
