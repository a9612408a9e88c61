import { useMeasured } from './useMeasured'

/** The height of an element, kept current before anything is painted. */
export const useHeight = () => useMeasured(heightOf)

const heightOf = (element: HTMLElement) => element.offsetHeight
