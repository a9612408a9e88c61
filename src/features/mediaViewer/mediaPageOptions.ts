import type { PageOptions } from '@/shared/router/StackNavigator'

/** How the pages of this folder are to be opened: what lies below shines through a photo that is pulled away. */
export const mediaPageOptions: PageOptions = { transition: 'media', seeThrough: true }
