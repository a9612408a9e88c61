import { type ReactNode, useRef, useState } from 'react'
import { Virtualizer } from 'virtua'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { useClose } from '@/shared/router/page'
import { AvatarWidget } from '@/shared/widgets/avatar/AvatarWidget'
import { IconButton } from '@/shared/widgets/IconButton'
import { LoadingState } from '@/shared/widgets/MobileStatusView'
import { PickList } from '@/shared/widgets/picking/PickList'
import { PickRow } from '@/shared/widgets/picking/PickRow'
import { SearchField } from '@/shared/widgets/SearchField'
import CloseIcon from '~icons/ic/round-close'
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
      <SearchField
        className={styles.search}
        placeholder={localized(texts.search)}
        value={query}
        onChange={setQuery}
      />
      <PickList ref={scroller}>
        {found.length === 0 && isLoading && <LoadingState />}
        {found.length === 0 &&
          !isLoading &&
          (failure || <p className={styles.empty}>{localized(texts.noMatch)}</p>)}
        <Virtualizer data={found} itemSize={ROW_HEIGHT} scrollRef={scroller}>
          {(item) => {
            const { id, name, avatar, detail } = look(item)
            return (
              <PickRow key={id} height={ROW_HEIGHT} onTap={() => close(item)}>
                <AvatarWidget name={name} avatarUrl={avatar} userId={id} size={38} />
                <span className={styles.words}>
                  <span className={styles.name}>{name}</span>
                  {detail && <span className={styles.detail}>{detail}</span>}
                </span>
              </PickRow>
            )
          }}
        </Virtualizer>
      </PickList>
    </section>
  )
}
