import { publicIdLabel, publicIdPending } from '@/core/i18n/publicIdTexts'
import { publicIdentityValue } from '@/core/utils/publicIdentity'
import type { User } from '@/domain/api/credentials/User'

/** What others call the user; undefined without any name. */
export const ownName = ({ nickname, username }: User): string | undefined =>
  publicIdentityValue(nickname) ?? publicIdentityValue(username)

/** The id by which others find the user. New accounts wait for theirs. */
export const ownIdLine = ({ queshId }: User): string =>
  queshId ? `${publicIdLabel()} ${queshId}` : publicIdPending()
