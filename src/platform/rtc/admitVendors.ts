import { trustedTypes } from '../trustedTypes'

/** Hints to look up the vendor's servers, and a player that stays silent; neither can run anything. */
const harmless = [
  /^(?:<link rel="dns-prefetch" href="https:\/\/[\w.-]+">\s*)+$/,
  /^<audio x-webkit-airplay='deny'><\/audio>$/,
]

let isDone = false

/**
 * The vendors' libraries write markup and start workers of their own, past the client's policies. This
 * lets through what they need and nothing else.
 */
export function admitVendors(): void {
  if (isDone) return
  isDone = true
  trustedTypes?.createPolicy('default', {
    createHTML: (text) => (harmless.some((markup) => markup.test(text)) ? text : null),
    createScriptURL: (address) => (address.startsWith(`blob:${location.origin}/`) ? address : null),
  })
}
