import { isNative } from './shell'

/** `other`: online, but nobody knows over what; treat it as possibly costly. */
export type ConnectionKind = 'wifi' | 'mobile' | 'other' | 'none'

export interface Connectivity {
  current(): Promise<ConnectionKind>
  /** Called on changes only; equal kinds in a row are told once. */
  listen(listener: (kind: ConnectionKind) => void): () => void
}

interface NetworkInformation extends EventTarget {
  type?: string
}

const kinds: Record<string, ConnectionKind> = {
  wifi: 'wifi',
  ethernet: 'wifi',
  cellular: 'mobile',
  none: 'none',
}

function browserKind(): ConnectionKind {
  if (globalThis.navigator?.onLine === false) return 'none'
  return kinds[information()?.type ?? ''] ?? 'other'
}

function information(): NetworkInformation | undefined {
  return (globalThis.navigator as { connection?: NetworkInformation } | undefined)?.connection
}

const browserConnectivity: Connectivity = {
  current: async () => browserKind(),
  listen(listener) {
    let last = browserKind()
    const changed = () => {
      const kind = browserKind()
      if (kind === last) return
      last = kind
      listener(kind)
    }
    const stop = new AbortController()
    const { signal } = stop
    globalThis.addEventListener?.('online', changed, { signal })
    globalThis.addEventListener?.('offline', changed, { signal })
    information()?.addEventListener('change', changed, { signal })
    return () => stop.abort()
  },
}

const shellConnectivity: Connectivity = {
  async current() {
    return shellKind(await (await plugin()).Network.getStatus())
  },
  listen(listener) {
    const handle = plugin().then(async ({ Network }) => {
      // The phone also tells what it has been on all along.
      let last = shellKind(await Network.getStatus())
      return Network.addListener('networkStatusChange', (status) => {
        const kind = shellKind(status)
        if (kind === last) return
        last = kind
        listener(kind)
      })
    })
    return () => void handle.then((entry) => entry.remove())
  },
}

const plugin = () => import('@capacitor/network')

const shellKind = ({ connectionType }: { connectionType: string }) =>
  kinds[connectionType] ?? 'other'

export const connectivity: Connectivity = isNative() ? shellConnectivity : browserConnectivity
