import { git } from '../git.ts';
import { commitAt } from '../refs/commitAt.ts';
import { containsCommit } from '../refs/containsCommit.ts';

/** The copy of a base that people have here, and compare with. */
export interface LocalBase {
  readonly name: string;
  /** Where it was found; none when it isn't here. */
  readonly commit: string | undefined;
  /** The remote's, by the full name of its ref. */
  readonly newest: string;
  /** The task's branch that has the commits which the remote's lacks. */
  readonly keeper?: string;
  /** The commits that the remote's lacks stay here: some are a person's own, or the base is itself a task's branch. */
  readonly isOwn?: boolean;
}

/** By folder and commit: people need to hear of it once, not at each start. */
const toldOfOwn = new Set<string>();

/**
 * Takes a base to where the remote has it, once another branch is checked out. It stays where a commit would be lost, or
 * another work tree has it open. Resolves to what the person should know.
 */
export async function settleBase(folder: string, base: LocalBase): Promise<readonly string[]> {
  const { name, commit, newest, keeper, isOwn } = base;
  if (isOwn) {
    const key = `${folder}\0${commit}`;
    if (toldOfOwn.has(key)) return [];
    toldOfOwn.add(key);
    return [`"${name}" has commits that were not pushed. Each new branch begins with them, and publishes them, too.`];
  }
  try {
    if ((await commitAt(folder, `refs/heads/${name}`)) !== commit) return []; // somebody went on there meanwhile
    const holder = keeper ? `refs/heads/${keeper}` : newest;
    if (commit && !(await containsCommit(folder, holder, commit))) return [];
    await git(folder, 'branch', '--force', '--no-track', name, newest);
    return keeper ? [`What was committed on the base branch is now on "${keeper}" instead.`] : [];
  } catch (error) {
    console.error(`"${name}" stays as it is in ${folder}:`, error);
    return [];
  }
}
