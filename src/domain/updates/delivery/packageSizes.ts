/** Packages are resumed, compared and copied in whole blocks. */
export const BLOCK_BYTES = 128 * 1024

export const MAX_PACKAGE_BYTES = 512 * 1024 * 1024
