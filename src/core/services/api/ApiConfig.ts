import { apiOrigin } from '../../constants/hosts'

export const ApiConfig = {
  /** The full address of a media reference as the server writes it: a path or an address. */
  getMediaUrl: (reference: string): string =>
    reference.startsWith('/') ? apiOrigin + reference : reference,
}
