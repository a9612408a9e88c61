import { anyText, type Fields, type JsonObject, readEach } from '@/core/utils/json'
import { builtInStickerPacks } from './builtInStickerPacks'
import { CustomEmojiItem } from './CustomEmojiItem'
import { isFavoriteCode } from './favoriteCodes'
import { firstOfEachId } from './firstOfEachId'
import { tidyTexts } from './tidyTexts'

/** What a user has gathered for the emoji panel. It is the same on all devices. */
export interface EmojiCollection {
  /** In the order of their tabs. */
  readonly installedPackIds: readonly string[]
  /** See `favoriteCodes.ts`. */
  readonly favoriteCodes: readonly string[]
  readonly customEmojis: readonly CustomEmojiItem[]
}

export const MOST_CUSTOM = 300

/** What everybody begins with. */
export const freshCollection: EmojiCollection = {
  installedPackIds: builtInStickerPacks.map(({ id }) => id),
  favoriteCodes: [],
  customEmojis: [],
}

/** As much of a collection as the server takes. */
export function tidyCollection(collection: EmojiCollection): EmojiCollection {
  const { installedPackIds, favoriteCodes, customEmojis } = collection
  return {
    installedPackIds: tidyTexts(installedPackIds, { most: 200, longest: 64 }),
    favoriteCodes: tidyTexts(favoriteCodes.filter(isFavoriteCode), { most: 500, longest: 128 }),
    customEmojis: tidyCustom(customEmojis),
  }
}

const tidyCustom = (emojis: readonly CustomEmojiItem[]) =>
  firstOfEachId(emojis)
    .filter(({ id, source }) => id && source)
    .slice(0, MOST_CUSTOM)

export function collectionFromJson(json: Fields): EmojiCollection {
  const texts = (key: string) => json.list(key)?.map((entry) => anyText(entry) ?? '')
  return tidyCollection({
    installedPackIds: texts('installed_pack_ids') ?? freshCollection.installedPackIds,
    favoriteCodes: texts('favorite_codes')?.map((code) => code.trim()) ?? [],
    customEmojis: readEach(json.list('custom_emojis') ?? [], CustomEmojiItem.fromJson),
  })
}

export const collectionToJson = (collection: EmojiCollection): JsonObject => ({
  installed_pack_ids: collection.installedPackIds,
  favorite_codes: collection.favoriteCodes,
  custom_emojis: collection.customEmojis.map(CustomEmojiItem.toJson),
})

export const isSameCollection = (a: EmojiCollection, b: EmojiCollection) =>
  JSON.stringify(collectionToJson(a)) === JSON.stringify(collectionToJson(b))
