/** Cuts the query from every address in a text, for the log: queries hold tokens. */
export function withoutQueries(text: string): string {
  return text.replace(/(\b[a-z][a-z\d+.-]*:\/\/[^\s?'"]*)\?[^\s'"]*/gi, '$1')
}
