import { execFile } from 'node:child_process';

/** Runs one of the desktop's own programs. */
export function run(program: string, ...args: readonly string[]): Promise<void> {
  return new Promise((done, failed) => execFile(program, args, (error) => (error ? failed(error) : done())));
}
