import type { ApiResponse } from '@/domain/api/ApiResponse'

/** The server may have done it, although no usable answer arrived. */
export const isUnclear = ({ code, notSent }: ApiResponse): boolean =>
  !notSent && (code < 0 || code >= 500)
