import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { StandInServer } from './StandInServer'

/** Starts the server by itself, for tests in Node.js; without a port it takes a free one. */
export async function startStandInServer({ port = 0 }: { port?: number } = {}) {
  const standIn = new StandInServer()
  const server = createServer((request, response) => {
    if (!standIn.handle(request, response)) response.writeHead(404).end()
  })
  server.on('upgrade', (request, socket, head) => {
    if (!standIn.handleUpgrade(request, socket, head)) socket.destroy()
  })
  await new Promise<void>((resolve) => server.listen(port, '127.0.0.1', resolve))
  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    world: standIn.world,
    close: async () => {
      standIn.close()
      server.closeAllConnections()
      await new Promise((resolve) => server.close(resolve))
    },
  }
}
