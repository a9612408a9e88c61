import { makerSite } from '@/core/constants/hosts'

const site = new URL(makerSite)
/** Development has its own server on this machine; everywhere else an update comes encrypted. */
const isTrusted = site.protocol === 'https:' || site.hostname === 'localhost'

/** The address of an update package: only files of the maker's own site are accepted. */
export function androidUpdateUri(text: string): URL | undefined {
  const address = text.trim()
  if (!isTrusted || !URL.canParse(address) || address.includes('#')) return undefined
  const url = new URL(address)
  const isFile = url.pathname !== '/' && !url.username && !url.password
  return isFile && url.origin === site.origin ? url : undefined
}
