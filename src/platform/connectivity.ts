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
    const { connectionType } = await (await plugin()).getStatus()
    return kinds[connectionType] ?? 'other'
  },
  listen(listener) {
    let last: ConnectionKind | undefined
    const handle = plugin().then((network) =>
      network.addListener('networkStatusChange', ({ connectionType }) => {
        const kind = kinds[connectionType] ?? 'other'
        if (kind === last) return
        last = kind
        listener(kind)
      }),
    )
    return () => void handle.then((entry) => entry.remove())
  },
}

async function plugin() {
  return (await import('@capacitor/network')).Network
}

export const connectivity: Connectivity = isNative() ? shellConnectivity : browserConnectivity
