/** For steps that must not keep the next ones from happening: a failure is logged. */
export async function attempt(what: string, step: () => Promise<unknown>): Promise<void> {
  try {
    await step()
  } catch (error) {
    console.debug(`[Auth] Failed to ${what}:`, error)
  }
}
