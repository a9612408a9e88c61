import { isFull } from './storageRoom'

/** Stands for a blob where the engine stores none, as WebKit does in private windows. */
interface BlobBytes {
  readonly blobBytes: ArrayBuffer
  readonly type: string
}

/** Stores a row whose members may be blobs; `readBlobs` gives them back. */
export async function writeBlobs<Row>(
  row: Row,
  write: (row: Row) => PromiseLike<unknown>,
): Promise<void> {
  try {
    await write(row)
  } catch (error) {
    if (isFull(error) || !membersOf(row).some(([, member]) => member instanceof Blob)) throw error
    await write(await withBytes(row))
  }
}

export function readBlobs<Row>(row: Row): Row {
  const changed = membersOf(row).flatMap(([name, member]) =>
    isBytes(member) ? [[name, new Blob([member.blobBytes], { type: member.type })]] : [],
  )
  return changed.length > 0 ? { ...row, ...Object.fromEntries(changed) } : row
}

async function withBytes<Row>(row: Row): Promise<Row> {
  const members = membersOf(row).map(async ([name, member]) => [
    name,
    member instanceof Blob ? { blobBytes: await member.arrayBuffer(), type: member.type } : member,
  ])
  return Object.fromEntries(await Promise.all(members))
}

const isBytes = (member: unknown): member is BlobBytes =>
  Object(member).blobBytes instanceof ArrayBuffer

/** Texts, lists and bytes have none. */
const membersOf = (row: unknown): [string, unknown][] =>
  Object.getPrototypeOf(Object(row)) === Object.prototype ? Object.entries(Object(row)) : []
