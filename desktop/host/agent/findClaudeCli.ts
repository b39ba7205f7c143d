import { homedir } from 'node:os';
import { join } from 'node:path';
import { absoluteFolders, findProgram, searchFolders, USUAL_PLACES } from '../programs/findProgram.ts';
import { shellEnvironment } from '../programs/shellEnvironment.ts';

/** The agent's command-line program: where its installers put it, or anywhere on the search path. */
export async function findClaudeCli(): Promise<string | undefined> {
  const { PATH } = await shellEnvironment();
  return findProgram('claude', [
    join(homedir(), '.claude/local'),
    ...absoluteFolders(USUAL_PLACES),
    ...searchFolders(PATH),
    join(homedir(), '.local/bin'), // not on the search path of a program that was started from a desktop
  ]);
}
