import { trustedTypes } from './trustedTypes'

/** The content policy lets nothing run as a worker that this has not seen. */
const policy = trustedTypes?.createPolicy('own-workers', {
  createScriptURL(address) {
    if (new URL(address, location.href).origin === location.origin) return address
    throw new Error('Only code of the client itself may run')
  },
})

/** @param address of a file of the client, as `import … from './name.worker?worker&url'` gives it */
export function startWorker(address: string): Worker {
  return new Worker(policy?.createScriptURL(address) ?? address, { type: 'module' })
}
