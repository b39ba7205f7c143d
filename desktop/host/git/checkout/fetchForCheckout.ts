import { within } from '#core/lib/within.ts';
import { detectDefaultBranch } from '../refs/detectDefaultBranch.ts';
import { fetchRemote } from '../refs/fetchRemote.ts';
import { hasRemote } from '../refs/hasRemote.ts';
import { readRefs } from '../refs/readRefs.ts';

/** For a branch that is here: until it is checked out, people work on the last task's. */
const WORTH_WAITING_MS = 10_000;

export interface CheckoutTarget {
  readonly folder: string;
  readonly branch: string;
  readonly remote: string;
  /** A new branch begins here; where others start when it is missing. */
  readonly baseBranch?: string;
  /** Branches that people have named for tasks on this machine; not told when a checkout is forced. */
  readonly taskBranches?: readonly string[];
  /** Nothing could be fetched. */
  readonly isOffline?: boolean;
}

/**
 * Learns from the remote what a checkout needs. That may take long, so it does not belong in the repository's turn. When
 * nothing can be fetched, `goOn` is told, or this fails. Resolves to the default branch, if a new branch may have to begin
 * there.
 */
export async function fetchForCheckout(
  target: CheckoutTarget,
  goOn?: (error: Error) => void,
): Promise<string | undefined> {
  const { folder, branch, remote, baseBranch } = target;
  const here = `refs/heads/${branch}`;
  const isNew = !(await readRefs(folder, here)).has(here);
  const wanted = isNew && baseBranch ? [branch, baseBranch] : [branch];
  if (await hasRemote(folder)) {
    // Of a remote by a name that isn't its own, no base was ever fetched.
    const mayGoOn = goOn && (!isNew || (await hasRemote(folder, remote)));
    const fetch = fetchRemote(folder, remote, ...wanted);
    const done = (mayGoOn ? fetch.catch(goOn) : fetch).then(() => true);
    const isDone = await (mayGoOn && !isNew ? within(WORTH_WAITING_MS, done) : done);
    if (!isDone) goOn?.(new Error(`No answer within ${WORTH_WAITING_MS / 1000} s`));
  }
  if (!isNew) return undefined;
  const fetched = wanted.map((name) => `refs/remotes/${remote}/${name}`);
  const refs = await readRefs(folder, ...fetched);
  return fetched.some((ref) => refs.has(ref)) ? undefined : detectDefaultBranch(folder, remote);
}
