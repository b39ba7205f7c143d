import { inTurn } from '#core/lib/inTurn.ts';
import { ANSWER_TIMEOUT_MS, git, gitWith, readGit } from '../git.ts';
import { readRefs } from './readRefs.ts';
import { readRemote } from './readRemote.ts';

/** Not in submodules: one commit that was never pushed there, on any branch, would fail the whole fetch. */
const FETCH = ['fetch', '--quiet', '--no-recurse-submodules'];

/** By all that is asked. */
const fetches = new Map<string, Promise<void>>();

/**
 * Learns what the remote has, and what it has no more. A remote that does not answer is given up. A clone of one branch
 * learns of those that it knows already, and of the `wanted`. Who asks the same meanwhile shares the answer, and others
 * wait, since of two fetches at once one fails.
 */
export async function fetchRemote(folder: string, remote: string, ...wanted: readonly string[]): Promise<void> {
  const key = [folder, remote, ...wanted].join('\0');
  const fetch =
    fetches.get(key) ??
    inTurn(`fetch ${folder}`, () => fetchOnce(folder, remote, wanted)).finally(() => fetches.delete(key));
  fetches.set(key, fetch);
  await fetch;
}

async function fetchOnce(folder: string, remote: string, wanted: readonly string[]): Promise<void> {
  const fetched = (await readGit(folder, 'config', '--get-all', `remote.${remote}.fetch`).catch(() => '')).split('\n');
  const all = `refs/heads/*:refs/remotes/${remote}/*`;
  if (fetched.includes(`+${all}`) || fetched.includes(all)) {
    await gitWith(folder, { timeoutMs: ANSWER_TIMEOUT_MS }, ...FETCH, '--prune', '--', remote);
  } else {
    await fetchByName(folder, remote, wanted);
  }
}

/** Not by the list of what is fetched: a branch on it that was deleted since makes every fetch fail. */
async function fetchByName(folder: string, remote: string, wanted: readonly string[]): Promise<void> {
  const place = `refs/remotes/${remote}/`;
  const fetched = await readRefs(folder, place);
  const known = [...fetched].filter(([ref, symref]) => ref && !symref).map(([ref]) => ref.slice(place.length));
  const { branches } = await readRemote(folder, remote, ...new Set([...known, ...wanted]));
  for (const gone of known.filter((branch) => !branches.has(branch))) {
    await git(folder, 'update-ref', '-d', place + gone);
  }
  if (branches.size === 0) return;
  const refs = [...branches].map((branch) => `+refs/heads/${branch}:${place}${branch}`);
  await gitWith(folder, { timeoutMs: ANSWER_TIMEOUT_MS }, ...FETCH, '--', remote, ...refs);
}
