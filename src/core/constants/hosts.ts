/**
 * Everything that differs from one installation to the next. Values come from the build's
 * environment; without any, the client talks to the server that it was loaded from.
 */
const environment = import.meta.env ?? {}

function setting(name: string, fallback: string): string {
  return (environment[`VITE_${name}`] as string | undefined) || fallback
}

const ownOrigin = globalThis.location?.origin ?? 'http://localhost:5180'

/** Scheme and host, without a slash at the end. */
export const apiOrigin = setting('API_ORIGIN', ownOrigin)
export const apiBase = `${apiOrigin}/api/v1`
const socketBase = apiBase.replace(/^http/, 'ws')
export const socketUrl = `${socketBase}/ws`
/** Rooms for calls and meetings, where the server keeps them itself. */
export const roomsUrl = `${socketBase}/rtc`

/** The maker's own site: release manifest and update packages. */
export const makerSite = setting('MAKER_SITE', ownOrigin)

/** A second name of that site, which leads to several servers with the same packages. */
export const edgeSite = setting('EDGE_SITE', makerSite)

/** By which Android and its stores know this app. */
export const applicationId = 'com.muv.brindo'

/** Where Android's stores show an app, each as the name of its host. */
export const playStore = 'play.google.com'
export const appGallery = 'appgallery.huawei.com'
export const appGalleryCloud = 'appgallery.cloud.huawei.com'

/** Where copies of chat media lie, each to be read with a signed address. */
export const mediaOrigin = setting('MEDIA_ORIGIN', ownOrigin)
export const bucketOrigin = setting('BUCKET_ORIGIN', ownOrigin)

/** Where the server keeps signed copies of the public avatars. */
export const avatarCopies = `${bucketOrigin}/chat/avatars-v1/`

/** Where signed copies of the update packages lie. */
export const packageCopies = `${setting('PACKAGE_ORIGIN', ownOrigin)}/chat/releases-v1/`

/** Where pictures of maps are drawn, and the page that opens a place on a map. */
export const mapPictures = setting('MAP_PICTURES', ownOrigin)
export const mapSite = setting('MAP_SITE', `${ownOrigin}/map`)

/** What the outside push service says of itself, its privacy policy among it. */
export const getuiDocs = setting('GETUI_DOCS', `${ownOrigin}/getui`)

/** Where people open this client in a browser; links to its pages begin with it. */
export const webClient = setting('WEB_CLIENT', ownOrigin)

/** Where a public id leads to its channel: links end with "/<id>". Without one there are none. */
export const publicLinks = setting('PUBLIC_LINKS', '')
