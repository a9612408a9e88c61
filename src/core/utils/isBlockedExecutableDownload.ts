interface Download {
  filename?: string
  uri?: URL
  contentType?: string
}

const packageTypes = [
  'application/apk',
  'application/vnd.android.package-archive',
  'application/x-android-package',
  'application/x-apk',
]

/** Parameters by which a server names the file that it sends. */
const nameParameters = ['attachment', 'download', 'file', 'filename', 'name']

/** Whether a file is an Android package: those are never sent, opened or saved. */
export function isBlockedExecutableDownload(download: Download): boolean {
  const { filename, uri, contentType = '' } = download
  if (isPackageFile(filename) || isPackageLink(uri?.pathname)) return true
  const parameters = [...(uri?.searchParams ?? [])]
  if (parameters.some(([name, value]) => isNameParameter(name) && isPackageLink(value))) return true
  return packageTypes.includes(contentType.split(';', 1)[0]!.trim().toLowerCase())
}

const isNameParameter = (name: string) => nameParameters.includes(name.toLowerCase())

/** A file may have any sign in its name: "game#1.apk" is a package although no link would end so. */
const isPackageFile = (name = '') => endsAsPackage(plain(name)) || isPackageLink(name)

function isPackageLink(text = ''): boolean {
  const path = plain(text).split(/[#?]/, 1)[0]!
  return endsAsPackage(lastPart(path).split(';', 1)[0]!)
}

const endsAsPackage = (text: string) => /\.apk[.\s]*$/i.test(text)

const lastPart = (path: string) => path.split('/').findLast((part) => part !== '') ?? ''

const plain = (text: string) => decodeEscapes(text.trim()).replaceAll('\\', '/')

/** Names come escaped more than once; three times is as deep as anybody looks. */
function decodeEscapes(text: string): string {
  let decoded = text
  for (let pass = 0; pass < 3; pass++) {
    decoded = decoded.replace(/(?:%[0-9a-f]{2})+/gi, decodeRun)
  }
  return decoded
}

function decodeRun(escapes: string): string {
  try {
    return decodeURIComponent(escapes)
  } catch {
    return escapes.replace(/%([0-7][0-9a-f])/gi, (_, code) =>
      String.fromCharCode(Number.parseInt(code, 16)),
    )
  }
}
