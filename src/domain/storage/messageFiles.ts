import { localFiles } from '@/platform/localFiles'
import { preferences } from '@/platform/preferences'

export const MESSAGE_FILES_KEY = 'message_files'

/** Nobody's: the server has the file, or it can be made again. */
const SPARE = ''

/**
 * The files of this device that messages are made of, each with the account whose message still has
 * to be sent: they wait for it while others use the device. When the client was closed, nothing else
 * knows of them. Nothing here ever fails: at worst a file stays.
 */
export const messageFiles = {
  /** A message of this account needs them until it has been sent, also after a restart. */
  hold: (account: string, paths: readonly string[]) => note(paths, account),

  /** They may be shown a while longer; they go with the client at the latest. */
  spare: (paths: readonly string[]) => note(paths, SPARE),

  remove(paths: readonly string[]): Promise<void> {
    return quietly(async () => {
      if (paths.length === 0) return
      await Promise.all(paths.map((path) => localFiles.remove(path)))
      await preferences.changeTexts(MESSAGE_FILES_KEY, (lines) => without(lines, paths))
    })
  },

  /** What an earlier run has shown to the end. */
  removeSpare: () => removeOf(SPARE),

  /** The account signs out: nobody sends its messages any more. */
  removeOf,
}

function removeOf(owner: string): Promise<void> {
  return quietly(async () => {
    const lines = (await preferences.texts(MESSAGE_FILES_KEY)) ?? []
    await messageFiles.remove(lines.filter((line) => ownerOf(line) === owner).map(pathOf))
  })
}

/** A path begins with a slash, and an account's id holds none. */
const pathOf = (line: string) => line.slice(line.indexOf('/'))
const ownerOf = (line: string) => line.slice(0, line.indexOf('/'))

const without = (lines: readonly string[], paths: readonly string[]) =>
  lines.filter((line) => !paths.includes(pathOf(line)))

function note(paths: readonly string[], owner: string): Promise<void> {
  return quietly(async () => {
    if (paths.length === 0) return
    await preferences.changeTexts(MESSAGE_FILES_KEY, (lines) => [
      ...without(lines, paths),
      ...paths.map((path) => owner + path),
    ])
  })
}

async function quietly(work: () => Promise<void>): Promise<void> {
  try {
    await work()
  } catch (error) {
    console.debug('[Message] Local files not cleared up:', error)
  }
}
