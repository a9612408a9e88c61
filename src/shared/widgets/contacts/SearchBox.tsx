import { useEffect, useRef } from 'react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { hasTouchKeyboard } from '@/platform/display'
import { isForInputMethod } from '@/shared/utils/isForInputMethod'
import ClearIcon from '~icons/ic/round-cancel'
import SearchIcon from '~icons/ic/round-search'
import styles from './SearchBox.module.css'

interface Props {
  value: string
  onChange: (value: string) => void
  /** What is searched for, where the page does not say it. */
  hint?: string
  /** For a page that is there to search: writing can begin at once, and goes on after a clearing. */
  isMain?: boolean
  isDisabled?: boolean
  /** The search key of the keyboard. */
  onSubmit?: () => void
}

/** What it asks for stands in the middle until somebody writes. */
export function SearchBox(props: Props) {
  useLanguage()
  const { value, onChange, hint = text('search'), isMain = false, isDisabled, onSubmit } = props
  const field = useRef<HTMLInputElement>(null)
  useEffect(() => {
    if (isMain) field.current?.focus()
  }, [isMain])
  const clear = () => {
    onChange('')
    if (isMain || !hasTouchKeyboard()) field.current?.focus()
    else field.current?.blur()
  }
  return (
    <div className={styles.place}>
      <div className={styles.box}>
        <label className={styles.label}>
          <SearchIcon className={styles.icon} />
          <input
            ref={field}
            type="search"
            enterKeyHint="search"
            className={styles.input}
            aria-label={hint}
            placeholder={hint}
            value={value}
            disabled={isDisabled}
            onChange={({ target }) => onChange(target.value)}
            onKeyDown={(event) => {
              if (event.key === 'Enter' && !isForInputMethod(event)) onSubmit?.()
            }}
          />
        </label>
        {value !== '' && (
          <button
            type="button"
            className={styles.clear}
            disabled={isDisabled}
            aria-label={localized(clearSearch)}
            onClick={clear}
          >
            <ClearIcon className={styles.icon} />
          </button>
        )}
      </div>
    </div>
  )
}

const clearSearch = { zhCN: '清空搜索', zhTW: '清空搜尋', en: 'Clear search' }
