import { type EmojiCategory, emojiGroups } from './emojiGroups'

const FOLDER = 'assets/emoji/lottie'

export interface AnimatedEmoji {
  readonly emoji: string
  readonly name: string
  readonly fileName: string
  readonly path: string
  readonly category: EmojiCategory
}

const getPath = (fileName: string) => `${FOLDER}/${fileName}`

const all: readonly AnimatedEmoji[] = emojiGroups.flatMap(({ category, rows }) =>
  rows
    .trim()
    .split('\n')
    .map((row) => {
      const [emoji = '', drawing = '', name = ''] = row.trim().split(' ')
      const fileName = `${drawing}.json`
      return { emoji, name, fileName, path: getPath(fileName), category }
    }),
)

const byEmoji = new Map(all.map((entry) => [entry.emoji, entry]))
const byFile = new Map(all.map((entry) => [entry.fileName, entry]))

/** The emoji that the client draws moving instead of as a letter. */
export const EmojiAnimations = {
  /** In the order of the picker. */
  all,
  /** File names by emoji. */
  emojiToFile: new Map(all.map(({ emoji, fileName }) => [emoji, fileName])),
  getPath,
  /** Exactly this text: a heart without its variation selector is another one. */
  findByEmoji: (text: string): AnimatedEmoji | undefined => byEmoji.get(text),
  findByFile: (fileName: string): AnimatedEmoji | undefined => byFile.get(fileName),
}
