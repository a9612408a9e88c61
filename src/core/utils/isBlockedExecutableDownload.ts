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
  if (isPackageName(filename) || isPackageName(uri?.pathname)) return true
  const parameters = [...(uri?.searchParams ?? [])]
  if (parameters.some(([name, value]) => isNameParameter(name) && isPackageName(value))) return true
  return packageTypes.includes(contentType.split(';', 1)[0]!.trim().toLowerCase())
}

const isNameParameter = (name: string) => nameParameters.includes(name.toLowerCase())

function isPackageName(text = ''): boolean {
  const plain = decodeEscapes(text.trim()).replaceAll('\\', '/').split(/[#?]/, 1)[0]!
  const name = plain.split('/').findLast((part) => part !== '') ?? ''
  return /\.apk[.\s]*$/i.test(name.split(';', 1)[0]!)
}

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
