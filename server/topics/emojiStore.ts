import type { SignedInCall } from '../http/Call'
import { Fields } from '../http/Fields'
import { Refusal } from '../http/Refusal'
import type { Routes } from '../http/Router'
import type { CustomEmoji } from '../world/EmojiCollection'

export const emojiStoreRoutes: Routes = {
  'GET /user/emoji-store': ({ world, user }) => world.emojiCollections.get(user.uuid) ?? {},
  'PUT /user/emoji-store': save,
  // Without packs of the server, clients offer their own.
  'GET /user/emoji-store/catalog': () => ({ list: [] }),
}

/** A device that has not seen the newest copy has to join it with its own first. */
function save({ world, user, body }: SignedInCall) {
  const current = world.emojiCollections.get(user.uuid)
  const base = body.optionalText('base_updated_at')
  if (current && base !== current.updated_at) {
    throw new Refusal(409, '数据已更新，请重试', { status: 200, data: current })
  }
  const microseconds = String(world.nextNumber() % 1000).padStart(3, '0')
  const collection = {
    installed_pack_ids: within(body.texts('installed_pack_ids'), { most: 200, longest: 64 }),
    favorite_codes: within(body.texts('favorite_codes'), { most: 500, longest: 128 }),
    custom_emojis: customEmojis(body.values.custom_emojis),
    updated_at: new Date().toISOString().replace('Z', `${microseconds}Z`),
  }
  world.emojiCollections.set(user.uuid, collection)
  return { updated_at: collection.updated_at }
}

function within(texts: string[], { most, longest }: { most: number; longest: number }): string[] {
  const fits = texts.length <= most && texts.every((text) => text && [...text].length <= longest)
  if (!fits) throw new Refusal(400, '参数错误')
  return texts
}

function customEmojis(value: unknown): CustomEmoji[] {
  if (!Array.isArray(value) || value.length > 300) throw new Refusal(400, '参数错误')
  return value.map((item) => {
    const emoji = new Fields(item)
    const url = emoji.optionalText('remote_url')
    if (url !== undefined && !/^https?:\/\//.test(url)) throw new Refusal(400, '参数错误')
    return {
      id: emoji.text('id'),
      path: emoji.text('path'),
      ...(url && { remote_url: url }),
      created_at: emoji.text('created_at'),
    }
  })
}
