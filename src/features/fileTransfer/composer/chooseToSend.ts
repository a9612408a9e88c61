import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { assistantUploadName } from '@/domain/fileTransfer/assistantUploadName'
import { chooseFiles } from '@/platform/pickFiles'
import { isReadable } from '../isReadable'
import type { Transfers } from '../Transfers'

interface Source {
  readonly accept?: string
  readonly nameOf: (file: File) => string | Promise<string>
  readonly unreadable: string
}

export const anyFile: Source = { nameOf: ({ name }) => name, unreadable: '无法读取文件' }

export const album: Source = {
  accept: 'image/*,video/*',
  nameOf: assistantUploadName,
  unreadable: '无法读取相册',
}

/** Lets the user choose a file, and sends it. Answers whether the server has it. */
export async function chooseToSend(
  transfers: Transfers,
  { accept, nameOf, unreadable }: Source,
): Promise<boolean> {
  const [file] = await chooseFiles({ accept })
  if (!file) return false
  if (await isReadable(file)) return transfers.sendFile(file, await nameOf(file))
  AppSnackBar.show(unreadable)
  return false
}
