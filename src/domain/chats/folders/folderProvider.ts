import { notifierProvider } from '@/core/container/provider'
import { FolderNotifier } from './FolderNotifier'

export const folderProvider = notifierProvider(() => new FolderNotifier())
