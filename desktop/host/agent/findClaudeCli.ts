import { accessSync, constants, statSync } from 'node:fs';
import { homedir } from 'node:os';
import { delimiter, isAbsolute, join } from 'node:path';
import { searchPath } from '../runProgram.ts';

const PROGRAM = process.platform === 'win32' ? 'claude.exe' : 'claude';

/** The agent's command-line program: where its installers put it, or anywhere on the search path. */
export function findClaudeCli(): string | undefined {
  const folders = [
    join(homedir(), '.claude/local'),
    '/usr/local/bin',
    '/opt/homebrew/bin',
    ...searchPath().split(delimiter),
    join(homedir(), '.local/bin'), // not on the search path of a program that was started from a desktop
  ];
  return folders
    .filter(isAbsolute)
    .map((folder) => join(folder, PROGRAM))
    .find(isProgram);
}

function isProgram(path: string): boolean {
  try {
    accessSync(path, constants.X_OK);
    return statSync(path).isFile();
  } catch {
    return false;
  }
}
