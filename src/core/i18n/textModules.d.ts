/** The shared texts in one language, cut out of texts.ts by scripts/textTables.ts. */
declare module 'texts:*' {
  const table: Readonly<Record<string, string>>
  export default table
}
