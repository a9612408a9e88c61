// What the client uses, and iPhones lack that stay on iOS 16.

AbortSignal.any ??= (signals: Iterable<AbortSignal>) => {
  const either = new AbortController()
  for (const signal of signals) {
    const abort = () => either.abort(signal.reason)
    if (signal.aborted) abort()
    else signal.addEventListener('abort', abort, { signal: either.signal })
  }
  return either.signal
}

URL.canParse ??= (address, base) => {
  try {
    return Boolean(new URL(address, base))
  } catch {
    return false
  }
}

Element.prototype.checkVisibility ??= function (this: Element) {
  return this.getClientRects().length > 0
}

export {}
