import type { ChatFolder } from './ChatFolder'

export interface FolderState {
  readonly folders: readonly ChatFolder[]
  readonly selectedIndex: number
  readonly isLoading: boolean
}
