import { type FormEvent, useEffect, useRef, useState } from 'react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { usePageHeading } from '@/shared/router/usePageHeading'
import { useSettled } from '@/shared/utils/useSettled'
import { BackButton } from '@/shared/widgets/AppBar'
import { IconButton } from '@/shared/widgets/IconButton'
import { LoadingState } from '@/shared/widgets/MobileStatusView'
import { SearchField } from '@/shared/widgets/SearchField'
import { Spoken } from '@/shared/widgets/Spoken'
import ClearIcon from '~icons/ic/round-close'
import styles from './MomentSearchPage.module.css'
import { Found } from './search/Found'
import { Suggestions } from './search/Suggestions'

/** Milliseconds without a letter before the server is asked. */
const TYPING_PAUSE_MS = 500

/** Finds moments by a word. */
export function MomentSearchPage() {
  useLanguage()
  const heading = usePageHeading()
  const field = useRef<HTMLInputElement>(null)
  const scroller = useRef<HTMLDivElement>(null)
  const [typed, setTyped] = useState('')
  /** What the user wanted to find without waiting. */
  const [hurried, setHurried] = useState('')
  const settled = useSettled(typed.trim(), TYPING_PAUSE_MS)
  const wanted = typed.trim()
  const isAsked = wanted === settled || wanted === hurried
  useEffect(() => field.current?.focus(), [])

  const submit = (event: FormEvent) => {
    event.preventDefault()
    setHurried(wanted)
  }
  const choose = (keyword: string) => {
    setTyped(keyword)
    setHurried(keyword)
  }
  return (
    <div className={styles.page}>
      <form className={styles.bar} onSubmit={submit}>
        <h1 ref={heading} tabIndex={-1}>
          <Spoken>{text('search')}</Spoken>
        </h1>
        <BackButton />
        <SearchField
          ref={field}
          className={styles.field}
          placeholder={localized(hint)}
          trailing={
            typed && (
              <IconButton
                className={styles.clear}
                icon={<ClearIcon />}
                label={text('clear')}
                onClick={() => {
                  setTyped('')
                  field.current?.focus()
                }}
              />
            )
          }
          value={typed}
          onChange={setTyped}
        />
        {typed && (
          <button type="submit" className={styles.search}>
            {text('search')}
          </button>
        )}
      </form>
      <div ref={scroller} className={styles.content}>
        {!wanted && <Suggestions onChoose={choose} />}
        {wanted && !isAsked && <LoadingState />}
        {wanted && isAsked && <Found key={wanted} keyword={wanted} scroller={scroller} />}
      </div>
    </div>
  )
}

const hint = {
  zhCN: '搜索动态、话题...',
  zhTW: '搜尋動態、話題...',
  en: 'Search moments or topics...',
}
