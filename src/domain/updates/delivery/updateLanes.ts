import { edgeSite, makerSite } from '@/core/constants/hosts'
import type { Http } from '@/platform/http'
import type { PackageShell } from '@/platform/packageShell'
import { Lane } from './Lane'
import { packageCopy } from './packageCopy'
import { updateMirrors } from './updateMirrors'

/** All ways to a package: its copy in the storage, the servers of the edge site, and the maker's site. */
export async function updateLanes(shell: PackageShell, http: Http, sha: string): Promise<Lane[]> {
  const [copy, mirrors] = await Promise.all([packageCopy(http, sha), updateMirrors(shell)])
  const file = `/cdn-apk/${sha}/brindo.apk`
  const edges = mirrors.length > 0 ? mirrors : [shell.fetchPiece]
  return [
    ...(copy ? [new Lane(shell.fetchPiece, copy)] : []),
    ...edges.map((connection) => new Lane(connection, edgeSite + file)),
    new Lane(shell.fetchPiece, makerSite + file),
  ]
}
