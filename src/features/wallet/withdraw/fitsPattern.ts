import { RE2JS } from 're2js'

/**
 * Whether a text holds what the server's pattern asks for; one that cannot be read asks for nothing.
 * The engine's own patterns can keep the page busy for ever, these take a moment at most.
 */
export function fitsPattern(text: string, pattern: string): boolean {
  try {
    return RE2JS.compile(RE2JS.translateRegExp(pattern)).test(text)
  } catch {
    return true
  }
}
