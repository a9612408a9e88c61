import { dataAddress } from './dataAddress'
import { isNative } from './shell'

const FOLDER = 'handed-over'
/** Crosses the bridge at once. Three bytes are four letters there, so no piece may end between them. */
const PIECE = 3 * 1024 * 1024

const filesystem = () => import('@capacitor/filesystem')

/** Lays a file where other applications of the phone can read it; answers its address. */
export async function handOver(file: File): Promise<string> {
  await takeBack()
  return layDown(file)
}

/** The same for files that go together; each has a name of its own. */
export async function handOverAll(files: readonly File[]): Promise<string[]> {
  await takeBack()
  const addresses: string[] = []
  for (const file of files) addresses.push(await layDown(file))
  return addresses
}

async function layDown(file: File): Promise<string> {
  const { Directory, Filesystem } = await filesystem()
  const place = { directory: Directory.Cache, path: `${FOLDER}/${file.name}` }
  await Filesystem.writeFile({ ...place, data: '', recursive: true })
  for (let start = 0; start < file.size; start += PIECE) {
    const address = await dataAddress(file.slice(start, start + PIECE))
    await Filesystem.appendFile({ ...place, data: address.slice(address.indexOf(',') + 1) })
  }
  return (await Filesystem.getUri(place)).uri
}

/** Removes what was handed over before: it belongs to whoever was signed in then. */
export async function takeBack(): Promise<void> {
  if (!isNative()) return
  const { Directory, Filesystem } = await filesystem()
  const folder = { directory: Directory.Cache, path: FOLDER, recursive: true }
  // It is missing before the first time.
  await Filesystem.rmdir(folder).catch(() => {})
}
