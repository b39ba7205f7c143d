import { containsCommit } from '../refs/containsCommit.ts';
import { readRefs } from '../refs/readRefs.ts';
import { findBase } from './findBase.ts';
import type { Place } from './pullRequestBranch.ts';

/** Whether a branch has commits, as far as this machine knows, that the one it began at lacks: else nothing is to be published. */
export async function hasOwnCommits(
  place: Pick<Place, 'folder' | 'remote' | 'baseBranch'>,
  branch: string,
): Promise<boolean> {
  const { folder, remote } = place;
  const refs = await readRefs(folder, 'refs/heads/', 'refs/remotes/');
  const placesOf = (name: string) => [`refs/remotes/${remote}/${name}`, `refs/heads/${name}`];
  const own = placesOf(branch).filter((ref) => refs.has(ref));
  if (own.length === 0) return false;
  const base = await findBase(place);
  // The first branch of an empty remote is its own base, and all of it is to be published.
  const history = placesOf(base).find((ref) => refs.has(ref) && ref !== `refs/heads/${branch}`);
  if (!history) return true;
  const isHeld = await Promise.all(own.map((ref) => containsCommit(folder, history, ref)));
  return isHeld.includes(false);
}
