import { readRefs } from '../refs/readRefs.ts';
import type { Place } from './pullRequestBranch.ts';

/** The base branch that somebody chose for a repository, if the remote has it. */
export async function findChosenBase({
  folder,
  remote,
  baseBranch,
}: Pick<Place, 'folder' | 'remote' | 'baseBranch'>): Promise<string | undefined> {
  if (!baseBranch) return undefined;
  const ref = `refs/remotes/${remote}/${baseBranch}`;
  return (await readRefs(folder, ref)).has(ref) ? baseBranch : undefined;
}
