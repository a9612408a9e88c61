import { spawnSync } from 'node:child_process'

/** Runs a tool of the project and ends with its exit code when it fails. */
export function run(tool, ...args) {
  const { status } = spawnSync(`node_modules/.bin/${tool}`, args, { stdio: 'inherit' })
  if (status !== 0) process.exit(status ?? 1)
}
