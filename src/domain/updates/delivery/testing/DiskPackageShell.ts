import { createHash, randomUUID } from 'node:crypto'
import { createWriteStream } from 'node:fs'
import * as disk from 'node:fs/promises'
import { get, type IncomingMessage } from 'node:http'
import { dirname, join } from 'node:path'
import { pipeline } from 'node:stream/promises'
import { HttpFailure, type HttpTimeouts } from '@/platform/http'
import type { HeldBytes, PackageShell, PieceRequest } from '@/platform/packageShell'

type Wanted = Pick<PieceRequest, 'url'> & Partial<PieceRequest> & { timeouts: HttpTimeouts }

/** The shell's side of an update, on this machine's disk. Every host leads to one local server. */
export class DiskPackageShell implements PackageShell {
  private readonly held = new Map<string, Buffer>()

  constructor(
    private readonly root: string,
    private readonly port: number,
  ) {}

  folder = async () => join(this.root, 'apk_updates')

  lookUp = async (): Promise<string[]> => []

  fetchPiece: PackageShell['fetchPiece'] = async (request) => {
    const reply = await this.request(request)
    const packets: Buffer[] = []
    let received = 0
    for await (const packet of reply) {
      packets.push(packet)
      received += packet.length
      if (received > request.maxBytes) throw new HttpFailure('badResponse')
      request.onBytes?.(received)
    }
    const { statusCode: status = 0, headers } = reply
    const bytes = this.hold(Buffer.concat(packets))
    return { status, headers: new Headers(headers as Record<string, string>), bytes }
  }

  fetchFile: PackageShell['fetchFile'] = async ({ path, onBytes, ...request }) => {
    await disk.mkdir(dirname(path), { recursive: true })
    const reply = await this.request(request)
    if (reply.statusCode !== 200) throw new HttpFailure('badResponse')
    const total = Number(reply.headers['content-length'] ?? -1)
    let received = 0
    reply.on('data', (packet) => {
      received += packet.length
      onBytes(received, total)
    })
    await pipeline(reply, createWriteStream(path))
  }

  read: PackageShell['read'] = async (path, offset, length) => {
    const content = (await disk.readFile(path)).subarray(offset, offset + length)
    if (content.length < length) throw new Error('The file ends earlier')
    return this.hold(content)
  }

  append: PackageShell['append'] = async (path, { id }) => {
    await disk.mkdir(dirname(path), { recursive: true })
    await disk.appendFile(path, this.held.get(id)!)
    this.held.delete(id)
  }

  bring: PackageShell['bring'] = async ({ id }) => new Uint8Array(this.held.get(id)!)

  releaseBytes = async () => this.held.clear()

  length: PackageShell['length'] = async (path) =>
    (await disk.stat(path).catch(() => undefined))?.size

  cut: PackageShell['cut'] = (path, length) => disk.truncate(path, length)

  move: PackageShell['move'] = async (from, to) => {
    await disk.mkdir(dirname(to), { recursive: true })
    await disk.rename(from, to)
  }

  remove: PackageShell['remove'] = (path) => disk.rm(path, { recursive: true })

  list: PackageShell['list'] = async (folder) => {
    const names = await disk.readdir(folder, { recursive: true }).catch(() => [])
    const entries = names.map(async (name) => {
      const path = join(folder, name)
      const stat = await disk.stat(path)
      return stat.isFile() ? [{ path, modified: stat.mtimeMs }] : []
    })
    return (await Promise.all(entries)).flat()
  }

  digest: PackageShell['digest'] = async (path) => sha256(await disk.readFile(path))

  blockDigests: PackageShell['blockDigests'] = async (path, blockLength) => {
    const content = await disk.readFile(path)
    const blocks = Math.ceil(content.length / blockLength)
    return Array.from({ length: blocks }, (_, block) =>
      sha256(content.subarray(block * blockLength, (block + 1) * blockLength)),
    )
  }

  private hold(content: Buffer): HeldBytes {
    const id = randomUUID()
    this.held.set(id, content)
    return { id, length: content.length }
  }

  private request({ url, headers, signal, timeouts }: Wanted): Promise<IncomingMessage> {
    const { host, pathname, search } = new URL(url)
    return new Promise((resolve, reject) => {
      const request = get({
        port: this.port,
        path: pathname + search,
        headers: { host, ...headers },
        signal,
        timeout: timeouts.receive,
      })
      request.on('response', resolve)
      request.on('timeout', () => request.destroy(new HttpFailure('receiveTimeout')))
      request.on('error', (cause) => reject(new HttpFailure('connectionError', { cause })))
    })
  }
}

export const sha256 = (content: Uint8Array): string =>
  createHash('sha256').update(content).digest('hex')
