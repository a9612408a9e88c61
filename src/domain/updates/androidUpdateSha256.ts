/** The digest of an update package in its plain form, or nothing when the text is none. */
export function androidUpdateSha256(text: string): string | undefined {
  return /^(?:sha256:)?([0-9a-f]{64})$/.exec(text.trim().toLowerCase())?.[1]
}
