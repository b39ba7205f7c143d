import { type ChildProcessWithoutNullStreams, spawn } from 'node:child_process';
import { delimiter, isAbsolute } from 'node:path';
import { findProgram, searchFolders } from './findProgram.ts';

export interface StartOptions {
  /** Where it runs. */
  readonly folder: string;
  /** Added to our own environment; undefined takes away. Programs are looked for in its `PATH` first. */
  readonly env?: Readonly<Record<string, string | undefined>>;
  /** What it reads; without it there is nothing to read. */
  readonly input?: string;
}

/**
 * Starts a program without a shell or a terminal, in a group that `endGroup` ends as a whole. What people would start in
 * their terminal gets `shellEnvironment` too. Throws when there is no such program.
 */
export function startProgram(
  program: string,
  args: readonly string[],
  { folder, env, input }: StartOptions,
): ChildProcessWithoutNullStreams {
  const folders = searchFolders(env?.PATH);
  const path = isAbsolute(program) ? program : findProgram(program, folders);
  if (!path) throw new Error(`The program ${program} was not found on this computer`);
  const isWindows = process.platform === 'win32';
  const child = spawn(path, args, {
    cwd: folder,
    env: {
      ...process.env,
      ...env,
      PATH: folders.join(delimiter), // on Windows it wins over "Path"
      ...(isWindows && { NoDefaultCurrentDirectoryInExePath: '1' }), // else it looks in the current folder first
    },
    stdio: 'pipe',
    windowsHide: true,
    detached: !isWindows,
  });
  child.stdin.on('error', () => undefined); // it ended before it had read all; its code tells whether that is right
  child.stdin.end(input);
  return child;
}
