/**
 * Whether a picture tells the engine what to draw, in place of pixels. Nobody sends such photos, and a
 * few lines of one can keep the whole client busy for hours.
 */
export const isDrawnByRules = ({ type }: Blob): boolean => type.startsWith('image/svg')
