import type { ContactItem } from '@/domain/contacts/ContactItem'

export interface ContactSection {
  readonly letter: string
  readonly contacts: readonly ContactItem[]
}

/** Sections from "A" to "Z", then "#". Inside a section the contacts stay in their order. */
export function groupByLetter(
  contacts: readonly ContactItem[],
  letterOf: (name: string) => string,
): ContactSection[] {
  const sections = new Map<string, ContactItem[]>()
  for (const contact of contacts) {
    const letter = letterOf(contact.name)
    const section = sections.get(letter)
    if (section) section.push(contact)
    else sections.set(letter, [contact])
  }
  const place = (letter: string) => (letter === '#' ? '~' : letter)
  return [...sections]
    .map(([letter, members]) => ({ letter, contacts: members }))
    .sort((a, b) => (place(a.letter) < place(b.letter) ? -1 : 1))
}
