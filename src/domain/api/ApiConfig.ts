import { apiOrigin } from '@/core/constants/hosts'

const apiHost = new URL(apiOrigin).hostname
const ownHosts = [apiHost, 'localhost', '127.0.0.1']

export const ApiConfig = {
  /** The full address of a media reference as the server writes it; empty when there is none. */
  getMediaUrl(reference: string | null | undefined): string {
    const text = (reference ?? '').trim().replaceAll('\\', '/')
    if (['', 'null', 'undefined'].includes(text.toLowerCase())) return ''
    const address = fullAddress(text)
    return OWN_PAGE.test(address.replace(apiOrigin, '')) ? '' : address
  },
}

/** What is left of an address that leads to the client itself and to no file. */
const OWN_PAGE = /^\/?(?:[?#]|$)/

function fullAddress(text: string): string {
  if (text.startsWith('//')) return `https:${text}`
  if (!/^https?:\/\//.test(text)) return apiOrigin + (text.startsWith('/') ? text : `/${text}`)
  if (!URL.canParse(text)) return text
  const { hostname, pathname, search } = new URL(text)
  // The server may know itself by an address that nobody else can reach.
  const isOwn =
    ownHosts.includes(hostname) || (pathname.startsWith('/uploads/') && isPrivateHost(hostname))
  return isOwn ? apiOrigin + pathname + search : text
}

function isPrivateHost(host: string): boolean {
  if (host.startsWith('192.168.') || host.startsWith('10.')) return true
  const parts = host.split('.').map(Number)
  const [first, second = 0] = parts
  return parts.length === 4 && first === 172 && second >= 16 && second <= 31
}
