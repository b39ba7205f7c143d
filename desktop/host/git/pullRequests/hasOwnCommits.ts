import { containsCommit } from '../refs/containsCommit.ts';
import { detectDefaultBranch } from '../refs/detectDefaultBranch.ts';
import { readRefs } from '../refs/readRefs.ts';

/** Whether a branch has commits, as far as this machine knows, that the one it began at lacks: else nothing is to be published. */
export async function hasOwnCommits(
  folder: string,
  branch: string,
  remote = 'origin',
  chosenBase?: string,
): Promise<boolean> {
  const refs = await readRefs(folder, 'refs/heads/', 'refs/remotes/');
  const placesOf = (name: string) => [`refs/remotes/${remote}/${name}`, `refs/heads/${name}`];
  const own = placesOf(branch).filter((ref) => refs.has(ref));
  if (own.length === 0) return false;
  const isChosen = chosenBase && refs.has(placesOf(chosenBase)[0]!);
  const base = isChosen ? chosenBase : await detectDefaultBranch(folder, remote);
  const history = placesOf(base).find((ref) => refs.has(ref));
  if (!history) return true;
  const isHeld = await Promise.all(own.map((ref) => containsCommit(folder, history, ref)));
  return isHeld.includes(false);
}
