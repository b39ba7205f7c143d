import { accessSync, constants, statSync } from 'node:fs';
import { join, posix, win32 } from 'node:path';

/** Programs that people install themselves. A program started from a desktop is not told of these folders. */
export const USUAL_PLACES = '/usr/local/bin:/opt/homebrew/bin';

/** Where programs are looked for, by us and by those that we start: in the search path given, then in our own one. */
export function searchFolders(searchPath = ''): readonly string[] {
  const own = process.env.PATH || '/usr/bin:/bin';
  return [...new Set([searchPath, own, USUAL_PLACES].flatMap((path) => absoluteFolders(path)))];
}

/** A search path without "." and its like: there, a repository's own "git" would run in place of the real one. */
export function absoluteFolders(searchPath: string, system = process.platform): readonly string[] {
  if (system !== 'win32') return searchPath.split(posix.delimiter).filter(posix.isAbsolute);
  const folders = searchPath.replaceAll('"', '').split(win32.delimiter);
  return folders.filter((folder) => win32.parse(folder).root.length > 2); // "\tools" and "C:tools" depend on where we are
}

/** The whole path of a program, from the first of these folders that has it. */
export function findProgram(program: string, folders: readonly string[]): string | undefined {
  // Never a .cmd file: it would read what we hand over, such as the name of a branch, as commands.
  const file = process.platform === 'win32' ? `${program}.exe` : program;
  return folders.map((folder) => join(folder, file)).find(isProgram);
}

function isProgram(path: string): boolean {
  try {
    accessSync(path, constants.X_OK);
    return statSync(path).isFile();
  } catch {
    return false;
  }
}
