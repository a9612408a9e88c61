/** What an engine lays out at once without anybody noticing, even when every letter is an accent. */
const MOST_LETTERS = 4_000

/** Cuts a long text into pieces, at the end of a line or word where there is one. */
export function textBlocks(text: string): string[] {
  const blocks = []
  for (let start = 0; start < text.length; ) {
    const end = endOfBlock(text, start)
    blocks.push(text.slice(start, end))
    start = end
  }
  return blocks
}

function endOfBlock(text: string, start: number): number {
  const most = start + MOST_LETTERS
  if (most >= text.length) return text.length
  const block = text.slice(start, most)
  const cuts = ['\n', ' '].map((sign) => block.lastIndexOf(sign) + 1)
  const cut = cuts.find((length) => length > MOST_LETTERS / 2)
  if (cut) return start + cut
  return isHalved(text, most) ? most - 1 : most
}

/** Whether the place lies inside a sign that takes two units, as an emoji does. */
const isHalved = (text: string, place: number) => (text.codePointAt(place - 1) ?? 0) > 0xffff
