import { appGallery, appGalleryCloud, applicationId, playStore } from '@/core/constants/hosts'
import { androidUpdateUri } from '../androidUpdateUri'

/**
 * The page from which the whole app may be updated: on the maker's own site or in one of the stores. Nothing
 * when the link leads anywhere else.
 */
export function normalizeAndroidStoreDistributionUrl(text: string): string | undefined {
  const address = text.includes('://') ? text : `https://${text.trim()}`
  return ownPackage(address) ?? storePage(address)
}

function ownPackage(address: string): string | undefined {
  const url = androidUpdateUri(address)
  if (url?.pathname !== '/brindo.apk') return undefined
  return [...url.searchParams.keys()].every((key) => key === 'v') ? url.href : undefined
}

function storePage(address: string): string | undefined {
  const [, scheme = '', place] = /^\s*(\w+):\/\/(.*)$/s.exec(address) ?? []
  // Engines disagree on schemes that they don't know, so the rest is read as if it were a web address.
  const readable = `https://${place}`
  if (!URL.canParse(readable)) return undefined
  const { host, pathname, search, searchParams, username, password, href } = new URL(readable)
  if (username || password) return undefined
  const isOurs = searchParams.get('id')?.trim() === applicationId
  switch (`${scheme.toLowerCase()}://${host}`) {
    case 'market://details':
    case 'market://launch':
      return isOurs ? `market://${host}${search}` : undefined
    case `store://${appGallery}`:
      return isOurs && pathname === '/app/detail'
        ? `store://${host}${pathname}${search}`
        : undefined
    case `https://${playStore}`:
      return isOurs && pathname === '/store/apps/details' ? href : undefined
    case `https://${appGallery}`:
    case `https://${appGalleryCloud}`:
      return href
    default:
      return undefined
  }
}
