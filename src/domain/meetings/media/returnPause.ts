const PAUSES_S = [1, 2, 2, 4, 4, 4, 8, 8]

export const MOST_RETURNS = 9

/** Seconds to wait before a try; the first is 1. */
export const returnPause = (attempt: number): number => PAUSES_S[attempt - 1] ?? 8
