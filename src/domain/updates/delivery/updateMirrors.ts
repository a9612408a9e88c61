import { edgeSite } from '@/core/constants/hosts'
import { delay } from '@/core/utils/delay'
import type { PackageShell } from '@/platform/packageShell'
import type { Connection } from './Lane'
import { selectUpdateEdges } from './selectUpdateEdges'

const LOOK_UP_LIMIT_MS = 900

/** Connections to single servers of the edge site; none when its name cannot be looked up in time. */
export async function updateMirrors(shell: PackageShell): Promise<Connection[]> {
  const { hostname } = new URL(edgeSite)
  const addresses = await Promise.race([
    shell.lookUp(hostname).catch(() => undefined),
    delay(LOOK_UP_LIMIT_MS),
  ])
  return selectUpdateEdges(addresses ?? []).map((server) =>
    updateConnection(shell.fetchPiece, hostname, server),
  )
}

/** Reaches one host at one of its servers, and nothing else. */
export function updateConnection(fetchPiece: Connection, host: string, server: string): Connection {
  return async (request) => {
    const { protocol, hostname, port } = new URL(request.url)
    if (protocol !== 'https:' || hostname !== host || port !== '') {
      throw new Error('Unexpected update destination')
    }
    return fetchPiece({ ...request, server })
  }
}
