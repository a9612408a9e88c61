import { Fields, parseJson } from '@/core/utils/json'
import { chatTypes } from '@/domain/storage/models/ChatModel'
import type { ChatFolder } from './ChatFolder'
import { folderName } from './createDefaultFolders'

/** Fails as a whole when one folder cannot be read. */
export function parseFolders(stored: string): ChatFolder[] {
  const list = parseJson(stored)
  if (!Array.isArray(list)) throw new Error('No list of folders')
  return list.map((entry) => readFolder(Fields.of(entry)))
}

function readFolder(json: Fields): ChatFolder {
  const [id, name] = [json.text('id'), json.text('name')]
  if (id === undefined || name === undefined) throw new Error('A folder without a name')
  return {
    id,
    name: folderName({ id, name }),
    includeTypes: textsOf(json, 'includeTypes')?.map(typeOf),
    includeChatIds: textsOf(json, 'includeChatIds'),
    excludeChatIds: textsOf(json, 'excludeChatIds'),
    showUnreadOnly: json.boolean('showUnreadOnly', false),
    isDefault: json.boolean('isDefault', false),
    order: json.integer('order', 0),
  }
}

function textsOf(json: Fields, key: string): string[] | undefined {
  return json.list(key)?.map((value) => {
    if (typeof value !== 'string') throw new Error(`"${key}" holds something other than texts`)
    return value
  })
}

function typeOf(name: string) {
  const type = chatTypes.find((known) => known === name)
  if (!type) throw new Error(`Unknown kind of conversation: ${name}`)
  return type
}

export function foldersText(folders: readonly ChatFolder[]): string {
  return JSON.stringify(
    folders.map((folder) => ({
      id: folder.id,
      name: folder.name,
      includeTypes: folder.includeTypes ?? null,
      includeChatIds: folder.includeChatIds ?? null,
      excludeChatIds: folder.excludeChatIds ?? null,
      showUnreadOnly: folder.showUnreadOnly,
      isDefault: folder.isDefault,
      order: folder.order,
    })),
  )
}
