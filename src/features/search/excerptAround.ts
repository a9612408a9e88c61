/** As much stands before the words in a long text that both fit into the first of two lines. */
const BEFORE = 12
const MOST_LETTERS = 200

/** The part of a text in which these words stand. */
export function excerptAround(text: string, words: string) {
  const line = text.replace(/\s+/g, ' ')
  const at = line.toLowerCase().indexOf(words.toLowerCase())
  if (at < 0) return { before: line.slice(0, MOST_LETTERS), match: '', after: '' }
  const start = at > 2 * BEFORE ? wordStart(line, at - BEFORE, at) : 0
  const end = at + words.length
  return {
    before: (start > 0 ? '…' : '') + line.slice(start, at),
    match: line.slice(at, end),
    after: line.slice(end, end + MOST_LETTERS),
  }
}

/** Where the next word begins; Chinese has no blanks and can begin anywhere. */
function wordStart(line: string, from: number, to: number): number {
  const blank = line.indexOf(' ', from)
  return blank >= 0 && blank < to - 1 ? blank + 1 : from
}
