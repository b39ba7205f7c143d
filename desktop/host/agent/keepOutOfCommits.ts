import { existsSync, readFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { gitWith } from '../git/git.ts';
import { replaceFile } from '../replaceFile.ts';

/** The repository may begin further up than the folder. */
const FROM_ANYWHERE = { env: { GIT_CEILING_DIRECTORIES: undefined } };

/** Has git overlook files below a folder, on this machine alone. What git tracks already is not concerned. */
export async function keepOutOfCommits(folder: string, patterns: readonly string[]): Promise<void> {
  // An empty line when the folder is the repository's own; else its path there, with a slash at the end.
  const place = gitWith(folder, FROM_ANYWHERE, 'rev-parse', '--show-prefix', '--git-path', 'info/exclude');
  const told = await place.catch(() => undefined);
  if (told === undefined) return; // no repository: nobody commits here
  const [prefix = '', path = ''] = told.split('\n');
  const file = resolve(folder, path);
  const text = existsSync(file) ? readFileSync(file, 'utf8') : '';
  const known = text.split(/\r?\n/);
  const missing = patterns
    .map((pattern) => `/${prefix.replace(/[\\*?[]/g, '\\$&')}${pattern}`)
    .filter((line) => !known.includes(line));
  if (missing.length === 0) return;
  replaceFile(file, [...(text ? [text.replace(/\r?\n$/, '')] : []), ...missing, ''].join('\n'));
}
