/** The same work done twice: by the client, and by the plainest calls that the engine offers. */
export interface Comparison {
  readonly name: string
  readonly client: () => Promise<unknown> | unknown
  readonly plain: () => Promise<unknown> | unknown
}

const ROUNDS = 15

/** One line for each: how many times longer the client takes. */
export async function compare(comparisons: readonly Comparison[]): Promise<string[]> {
  const lines: string[] = []
  for (const { name, client, plain } of comparisons) {
    const times: { client: number[]; plain: number[] } = { client: [], plain: [] }
    for (let round = 0; round < ROUNDS; round++) {
      times.client.push(await measure(client))
      times.plain.push(await measure(plain))
    }
    const [ours, theirs] = [median(times.client), median(times.plain)]
    const ratio = (ours / theirs).toFixed(2)
    lines.push(`${name}: ${ratio} (${ours.toFixed(1)} ms against ${theirs.toFixed(1)} ms)`)
  }
  return lines
}

async function measure(work: () => unknown): Promise<number> {
  const start = performance.now()
  await work()
  return performance.now() - start
}

export function median(times: readonly number[]): number {
  return times.toSorted((a, b) => a - b)[Math.floor(times.length / 2)] ?? 0
}
