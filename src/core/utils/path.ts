/**
 * Writes a path in which every value is one segment, whatever it holds: ids come from messages,
 * codes and links, and none may lead to another address.
 *
 * ``path`/chat/${chatId}/members` ``
 */
export function path(parts: TemplateStringsArray, ...values: (string | number)[]): string {
  return parts.reduce((written, part, index) => written + segment(values[index - 1]) + part)
}

function segment(value: string | number | undefined): string {
  const text = String(value ?? '')
  if (text === '' || text === '.' || text === '..') {
    throw new Error('An empty or relative value cannot be part of a path')
  }
  return encodeURIComponent(text)
}
