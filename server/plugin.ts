import { fileURLToPath } from 'node:url'
import { type Plugin, type PreviewServer, runnerImport, type ViteDevServer } from 'vite'
import { renew } from './renew.ts'
import type { StandInServer } from './StandInServer'

/** Answers the API and its socket on the address that serves the client. */
export function standInServer(): Plugin {
  return {
    name: 'stand-in-server',
    async configureServer(server) {
      const standIn = await attach(server)
      if (standIn) takeInChanges(standIn, server)
    },
    async configurePreviewServer(server) {
      await attach(server)
    },
  }
}

const folder = fileURLToPath(new URL('.', import.meta.url))

/** Loaded apart from Vite's configuration, so that a change here restarts nobody's running server. */
async function load(): Promise<StandInServer> {
  const { module } = await runnerImport<typeof import('./StandInServer')>(
    `${folder}StandInServer.ts`,
  )
  return new module.StandInServer()
}

async function attach({ middlewares, httpServer }: ViteDevServer | PreviewServer) {
  if (!httpServer) return undefined
  const standIn = await load()
  middlewares.use((request, response, next) => {
    if (!standIn.handle(request, response)) next()
  })
  httpServer.on('upgrade', (request, socket, head) => {
    standIn.handleUpgrade(request, socket, head)
  })
  httpServer.on('close', () => standIn.close())
  return standIn
}

/** Whoever is signed in stays so, with all that was said. */
function takeInChanges(standIn: StandInServer, { watcher, config }: ViteDevServer): void {
  let soon: NodeJS.Timeout
  const reload = async () => {
    try {
      renew(standIn, await load())
      config.logger.info('stand-in server changed', { timestamp: true })
    } catch (error) {
      config.logger.error(`stand-in server not changed: ${error}`, { timestamp: true })
    }
  }
  watcher.on('change', (file) => {
    if (!file.startsWith(folder)) return
    clearTimeout(soon)
    soon = setTimeout(reload, 100)
  })
}
