/** Where the shell's web view reads a file of the phone. */
export async function deviceFileAddress(path: string): Promise<string> {
  const { Capacitor } = await import('@capacitor/core')
  return Capacitor.convertFileSrc(path)
}
