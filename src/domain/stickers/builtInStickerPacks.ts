import { EmojiAnimations } from '@/core/constants/EmojiAnimations'
import type { EmojiCategory } from '@/core/constants/emojiGroups'
import { builtInPackTexts } from './builtInPackTexts'
import type { StickerPack } from './StickerPack'

/** There without the server: each holds all moving emojis of one kind. */
export const builtInStickerPacks: readonly StickerPack[] = [
  pack('faces', '😂'),
  pack('animals', '🐱'),
  pack('nature', '🌈'),
  pack('gestures', '👍'),
  pack('symbols', '❤️'),
]

function pack(kind: EmojiCategory, previewEmoji: string): StickerPack {
  const id = `animated_${kind}`
  const texts = builtInPackTexts.get(id)
  const emojis = EmojiAnimations.all.filter(({ category }) => category === kind)
  return {
    id,
    name: texts?.name.zhCN ?? '',
    description: texts?.description.zhCN ?? '',
    previewEmoji,
    previewFile: EmojiAnimations.findByEmoji(previewEmoji)?.fileName ?? '',
    stickerFiles: emojis.map(({ fileName }) => fileName),
    isBuiltIn: true,
  }
}
