import { useMemo, useRef, useState } from 'react'
import { Virtualizer } from 'virtua'
import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import type { ContactItem } from '@/domain/contacts/ContactItem'
import { useBackGuard, useClose } from '@/shared/router/page'
import { closeKeyboard } from '@/shared/utils/closeKeyboard'
import { AppBar } from '@/shared/widgets/AppBar'
import { ContactTickRow } from '@/shared/widgets/contacts/ContactTickRow'
import { NoContacts } from '@/shared/widgets/contacts/NoContacts'
import { SearchBox } from '@/shared/widgets/contacts/SearchBox'
import { useContacts } from '@/shared/widgets/contacts/useContacts'
import { IconButton } from '@/shared/widgets/IconButton'
import { LoadingBar } from '@/shared/widgets/LoadingBar'
import { LoadingState } from '@/shared/widgets/MobileStatusView'
import { SocialEmptyState } from '@/shared/widgets/SocialEmptyState'
import BackIcon from '~icons/ic/round-arrow-back-ios-new'
import styles from './BroadcastPage.module.css'
import { BroadcastPanel } from './BroadcastPanel'
import { broadcastProvider } from './broadcastProvider'
import { resultLabel } from './resultLabels'

const ROW_HEIGHT = 60

/** Writes to many people at once, each of whom gets a message of their own. */
export function BroadcastPage() {
  useLanguage()
  const isRestoring = useWatch(broadcastProvider, (broadcast) => broadcast.isRestoring)
  const isBusy = useWatch(broadcastProvider, (broadcast) => broadcast.isBusy)
  const progress = useWatch(broadcastProvider, (broadcast) => broadcast.progress)
  const contacts = useContacts()
  const [query, setQuery] = useState('')
  useBackGuard(() => isBusy)
  if (isRestoring) return <LoadingState />
  return (
    <div className={styles.page}>
      <AppBar title={localized(texts.title)} leading={<BackButton isDisabled={isBusy} />} />
      <SearchBox
        value={query}
        onChange={setQuery}
        hint={localized(texts.search)}
        isDisabled={isBusy}
      />
      {isBusy && <LoadingBar progress={progress} />}
      <Recipients contacts={contacts} query={query} />
      <BroadcastPanel contacts={contacts} />
    </div>
  )
}

/** Nobody leaves in the middle by accident. */
function BackButton({ isDisabled }: { isDisabled: boolean }) {
  const close = useClose()
  return (
    <IconButton
      icon={<BackIcon />}
      label={text('back')}
      disabled={isDisabled}
      onClick={() => close()}
    />
  )
}

function Recipients({ contacts, query }: { contacts: readonly ContactItem[]; query: string }) {
  const scroller = useRef<HTMLDivElement>(null)
  const broadcast = useNotifier(broadcastProvider)
  const { selected, results, attachment, isBusy } = useWatch(broadcastProvider)
  const found = useMemo(
    () => contacts.filter((contact) => contact.matchesQuery(query)),
    [contacts, query],
  )
  return (
    <div ref={scroller} className={styles.list} onTouchMove={closeKeyboard}>
      {found.length === 0 && (
        <NoContacts>
          <SocialEmptyState title={localized(texts.nobody)} />
        </NoContacts>
      )}
      <Virtualizer data={found} itemSize={ROW_HEIGHT} scrollRef={scroller}>
        {(contact) => {
          const { stableKey, username } = contact
          const result = results.get(stableKey)
          const publicName = username ? `@${username}` : undefined
          return (
            <ContactTickRow
              key={stableKey}
              contact={contact}
              note={result ? resultLabel(result) : publicName}
              isTicked={selected.has(stableKey)}
              isDisabled={isBusy || (attachment !== undefined && result === 'sent')}
              onToggle={() => broadcast.toggle(stableKey)}
            />
          )
        }}
      </Virtualizer>
    </div>
  )
}

const texts = {
  title: { zhCN: '群发助手', zhTW: '群發助手', en: 'Broadcast' },
  search: { zhCN: '搜索好友', zhTW: '搜尋好友', en: 'Search friends' },
  nobody: { zhCN: '没有可选好友', zhTW: '沒有可選好友', en: 'No matching friends' },
} satisfies Record<string, Texts>
