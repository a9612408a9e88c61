import { type ReactNode, useRef, useState } from 'react'
import { Virtualizer } from 'virtua'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { useClose } from '@/shared/router/page'
import { closeKeyboard } from '@/shared/utils/closeKeyboard'
import { AvatarWidget } from '@/shared/widgets/avatar/AvatarWidget'
import { IconButton } from '@/shared/widgets/IconButton'
import { LoadingState } from '@/shared/widgets/MobileStatusView'
import { TextField } from '@/shared/widgets/TextField'
import CloseIcon from '~icons/ic/round-close'
import SearchIcon from '~icons/ic/round-search'
import styles from './CardPicker.module.css'

const ROW_HEIGHT = 56

interface Choice {
  readonly id: string
  readonly name: string
  readonly avatar?: string
  /** Below the name. */
  readonly detail?: string
}

interface Props<Item> {
  texts: Readonly<Record<'title' | 'search' | 'noMatch', Texts>>
  /** All that fit the search. */
  find: (query: string) => readonly Item[]
  look: (item: Item) => Choice
  isLoading?: boolean
  /** Why there is nothing to choose from, when that is no matter of the search. */
  failure?: ReactNode
}

/** People or groups with a search field; closes with the chosen one. */
export function CardPicker<Item>({ texts, find, look, isLoading = false, failure }: Props<Item>) {
  useLanguage()
  const close = useClose<Item>()
  const scroller = useRef<HTMLDivElement>(null)
  const [query, setQuery] = useState('')
  const found = find(query.trim().toLowerCase())
  return (
    <section className={styles.picker}>
      <header className={styles.header}>
        <h2 className={styles.title}>{localized(texts.title)}</h2>
        <IconButton icon={<CloseIcon />} label={text('close')} onClick={() => close()} />
      </header>
      <TextField
        type="search"
        enterKeyHint="search"
        className={styles.search}
        aria-label={localized(texts.search)}
        placeholder={localized(texts.search)}
        leading={<SearchIcon />}
        value={query}
        onChange={setQuery}
      />
      <div ref={scroller} className={styles.list} onTouchMove={closeKeyboard}>
        {found.length === 0 && isLoading && <LoadingState />}
        {found.length === 0 &&
          !isLoading &&
          (failure || <p className={styles.empty}>{localized(texts.noMatch)}</p>)}
        <Virtualizer data={found} itemSize={ROW_HEIGHT} scrollRef={scroller}>
          {(item) => {
            const { id, name, avatar, detail } = look(item)
            return (
              <button key={id} type="button" className={styles.row} onClick={() => close(item)}>
                <AvatarWidget name={name} avatarUrl={avatar} userId={id} size={38} />
                <span className={styles.words}>
                  <span className={styles.name}>{name}</span>
                  {detail && <span className={styles.detail}>{detail}</span>}
                </span>
              </button>
            )
          }}
        </Virtualizer>
      </div>
    </section>
  )
}
