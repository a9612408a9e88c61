interface Rules {
  /** Nothing refuses the text. */
  createHTML?(text: string): string | null
  createScriptURL?(address: string): string | null
}

interface Policies {
  createPolicy(name: string, rules: Rules): { createScriptURL(address: string): string }
}

/** Where the engine lets a text become markup or code only through a policy that the page has named. */
export const trustedTypes = (globalThis as { trustedTypes?: Policies }).trustedTypes
