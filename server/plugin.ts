import { fileURLToPath } from 'node:url'
import { type Plugin, type PreviewServer, runnerImport, type ViteDevServer } from 'vite'

/** Answers the API and its socket on the address that serves the client. */
export function standInServer(): Plugin {
  return {
    name: 'stand-in-server',
    configureServer: attach,
    configurePreviewServer: attach,
  }
}

/** Loaded apart from Vite's configuration, so that a change here restarts nobody's running server. */
const serverFile = fileURLToPath(new URL('./StandInServer.ts', import.meta.url))

async function attach({ middlewares, httpServer }: ViteDevServer | PreviewServer) {
  if (!httpServer) return
  const { module } = await runnerImport<typeof import('./StandInServer')>(serverFile)
  const standIn = new module.StandInServer()
  middlewares.use((request, response, next) => {
    if (!standIn.handle(request, response)) next()
  })
  httpServer.on('upgrade', (request, socket, head) => {
    standIn.handleUpgrade(request, socket, head)
  })
  httpServer.on('close', () => standIn.close())
}
