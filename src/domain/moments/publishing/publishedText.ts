import type { MomentVisibility } from '../Moment'

/**
 * Topics of a public moment travel beside its text. With a smaller audience the server keeps none,
 * so those that the text does not name yet are written below it.
 */
export function publishedText(
  content: string,
  chosen: readonly string[],
  visibility: MomentVisibility,
): { content: string; topics: readonly string[] } {
  const topics = [...new Set(chosen)]
  if (visibility === 'public') return { content, topics }
  const named = new Set(Array.from(content.matchAll(/#(\S+)/g), ([, tag]) => tag))
  const missing = topics.filter((topic) => !named.has(topic)).map((topic) => `#${topic}`)
  return { content: [content, ...missing].filter(Boolean).join('\n'), topics: [] }
}
