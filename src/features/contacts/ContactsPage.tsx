import { useCallback, useMemo, useRef, useState } from 'react'
import { useContainer, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import type { ContactItem } from '@/domain/contacts/ContactItem'
import { selfContactProvider } from '@/domain/contacts/selfContactProvider'
import { useCreateOptions } from '@/features/newChat/useCreateOptions'
import { openSelfChat } from '@/shared/navigation/openConversation'
import { useRouter } from '@/shared/router/appRouterProvider'
import { locationFor } from '@/shared/router/routeTable'
import { AppBar } from '@/shared/widgets/AppBar'
import { firstLetterProvider } from '@/shared/widgets/contacts/firstLetterProvider'
import { groupByLetter } from '@/shared/widgets/contacts/groupByLetter'
import { SearchBox } from '@/shared/widgets/contacts/SearchBox'
import { useContacts } from '@/shared/widgets/contacts/useContacts'
import { IconButton } from '@/shared/widgets/IconButton'
import { LoadingState } from '@/shared/widgets/MobileStatusView'
import AddIcon from '~icons/ic/round-add-circle-outline'
import styles from './ContactsPage.module.css'
import { ContactDirectory } from './directory/ContactDirectory'
import { DirectoryFoot } from './directory/DirectoryFoot'
import { Shortcuts } from './directory/Shortcuts'

/** The address book: the user and all contacts, and the ways to other people. */
export function ContactsPage() {
  useLanguage()
  const container = useContainer()
  const router = useRouter()
  const scroller = useRef<HTMLDivElement>(null)
  const [query, setQuery] = useState('')
  const self = useWatch(selfContactProvider)
  const everybody = useEverybody(self)
  const isSearching = query.trim() !== ''
  const letterOf = useLetterOf()
  const sections = useMemo(() => {
    const found = everybody.filter((person) => person.matchesQuery(query))
    return letterOf ? groupByLetter(found, letterOf) : []
  }, [everybody, query, letterOf])
  const open = useCallback(
    (contact: ContactItem) => {
      if (contact === self) return void openSelfChat(container)
      const { stableKey: userId, name, avatar } = contact
      void router.push(locationFor('userProfile', { userId }, { name, avatar }))
    },
    [container, router, self],
  )
  const search = (text: string) => {
    scroller.current?.scrollTo(0, 0)
    setQuery(text)
  }
  return (
    <div className={styles.page}>
      <AppBar
        leading="none"
        title={<span className={styles.title}>{text('nav_address_book')}</span>}
        actions={<CreateButton />}
      />
      <SearchBox value={query} onChange={search} />
      <ContactDirectory
        key={String(isSearching)}
        sections={sections}
        isLettered={!isSearching && sections.length > 0}
        onTap={open}
        scroller={scroller}
        head={!isSearching && <Shortcuts />}
        foot={
          letterOf ? (
            <DirectoryFoot sections={sections} isSearching={isSearching} />
          ) : (
            <LoadingState />
          )
        }
      />
    </div>
  )
}

/** Nothing while it is on its way; without it, all stand in one section. */
function useLetterOf(): ((name: string) => string) | undefined {
  const { status, value } = useWatch(firstLetterProvider)
  return status === 'failed' ? withoutLetter : value
}

const withoutLetter = () => '#'

/** The user comes first, and once. */
function useEverybody(self: ContactItem | undefined): readonly ContactItem[] {
  const contacts = useContacts()
  return useMemo(
    () =>
      self ? [self, ...contacts.filter(({ stableKey }) => stableKey !== self.stableKey)] : contacts,
    [self, contacts],
  )
}

/** The same as in the inbox, but for what concerns the inbox itself. */
function CreateButton() {
  useLanguage()
  const showCreateOptions = useCreateOptions()
  return (
    <IconButton
      icon={<AddIcon width={25} height={25} />}
      label={text('more')}
      title={text('more')}
      onClick={({ currentTarget }) => void showCreateOptions(currentTarget)}
    />
  )
}
