import type { ComponentProps } from 'react'
import SearchIcon from '~icons/ic/round-search'
import { TextField } from './TextField'

type Props = Omit<ComponentProps<typeof TextField>, 'type' | 'placeholder' | 'aria-label'> & {
  /** What can be searched for. */
  placeholder: string
}

/** Searches the list below it. */
export function SearchField(props: Props) {
  return (
    <TextField
      {...props}
      type="search"
      enterKeyHint="search"
      aria-label={props.placeholder}
      leading={<SearchIcon />}
    />
  )
}
