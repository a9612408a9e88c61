import { makerSite, packageCopies } from '@/core/constants/hosts'
import { path } from '@/core/utils/path'
import { cosTicket } from '@/domain/api/cosTicket'
import type { Http } from '@/platform/http'

/** Where a signed copy of the package lies. When the server does not say, the maker's site passes it on. */
export async function packageCopy(http: Http, sha: string): Promise<string | undefined> {
  const relay = makerSite + path`/cos-pkg/${sha}/brindo.apk`
  try {
    const ticket = await cosTicket(http, path`/packages/${sha}/brindo.apk`)
    if (ticket?.sha256 !== sha) return undefined
    return ticket.url === relay || isCosApk(ticket.url, sha) ? ticket.url : undefined
  } catch {
    return relay
  }
}

function isCosApk(address: string, sha: string): boolean {
  if (!address.startsWith(`${packageCopies}${sha}/brindo.apk?`) || address.includes('#')) {
    return false
  }
  return Boolean(new URL(address).searchParams.get('q-signature'))
}
