import { Dexie } from 'dexie'
import { vi } from 'vitest'
import '@/core/theme/theme.css'

/** Waiting ends as soon as the condition holds; a busy machine may need this long. */
const PATIENCE_MS = 30_000

const { waitFor, waitUntil } = vi
vi.waitFor = (check, options = PATIENCE_MS) => waitFor(check, options)
vi.waitUntil = (check, options = PATIENCE_MS) => waitUntil(check, options)

/** Every file begins on an empty device: those before it ran in the same browser. */
const databases = await Dexie.getDatabaseNames()
await Promise.all(databases.map((name) => Dexie.delete(name)))
