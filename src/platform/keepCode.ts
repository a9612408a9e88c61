/** Has the browser keep code that runs beside the page, for when there is no network. */
export async function keepCode(...files: readonly string[]): Promise<void> {
  try {
    const replies = await Promise.all(files.map((file) => fetch(file)))
    await Promise.all(replies.map((reply) => reply.blob()))
  } catch (error) {
    console.debug('[Start] Code not kept:', error)
  }
}
