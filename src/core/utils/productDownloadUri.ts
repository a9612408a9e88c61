import { makerSite } from '@/core/constants/hosts'

/** Where people get this client; nothing when the address is not one to pass on. */
export function productDownloadUri(): URL | undefined {
  const url = new URL('/', makerSite)
  // Development has its own server on this machine.
  const isSafe = url.protocol === 'https:' || url.hostname === 'localhost'
  return isSafe ? url : undefined
}
