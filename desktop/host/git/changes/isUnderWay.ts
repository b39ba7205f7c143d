import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { readGit } from '../git.ts';

/** What git keeps in its folder while a job waits for a person to go on. */
type Job =
  | 'MERGE_HEAD'
  | 'CHERRY_PICK_HEAD'
  | 'REVERT_HEAD'
  | 'sequencer'
  | 'rebase-merge'
  | 'rebase-apply'
  | 'BISECT_LOG';

export async function isUnderWay(folder: string, ...jobs: readonly Job[]): Promise<boolean> {
  const gitFolder = (await readGit(folder, 'rev-parse', '--absolute-git-dir')).replace(/\r?\n$/, '');
  return jobs.some((job) => existsSync(join(gitFolder, job)));
}
