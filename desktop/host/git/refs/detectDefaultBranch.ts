import { git } from '../git.ts';
import { fetchRemote } from './fetchRemote.ts';
import { readRefs } from './readRefs.ts';
import { readRemote } from './readRemote.ts';
import { checkRemoteName } from './refNames.ts';

/** Those of the first line come before the others, wherever they are. */
const USUAL_NAMES = [
  ['main', 'master'],
  ['develop', 'trunk'],
];

/**
 * The branch that others start from. Call it after a fetch; the remote itself is asked only once, since git remembers its
 * answer. Never fails: it is the usual one that there is, or "main", when nothing tells.
 */
export async function detectDefaultBranch(folder: string, remote = 'origin'): Promise<string> {
  try {
    checkRemoteName(remote);
    const fetched = `refs/remotes/${remote}/`;
    // Not told when it names a branch that is gone, as after a change of name.
    const head = (await readRefs(folder, `${fetched}HEAD`)).get(`${fetched}HEAD`);
    if (head?.startsWith(fetched)) return head.slice(fetched.length);
    const told = await askRemote(folder, remote).catch((error) => console.error(`${remote} gave no answer:`, error));
    if (told) return told;

    const usual = USUAL_NAMES.flatMap((names) =>
      ['refs/heads/', fetched].flatMap((place) => names.map((name) => place + name)),
    );
    const refs = await readRefs(folder, ...usual);
    return usual.find((ref) => refs.has(ref))?.replace(/.*\//, '') ?? 'main';
  } catch (error) {
    console.error('Failed to detect default branch:', error);
    return 'main';
  }
}

async function askRemote(folder: string, remote: string): Promise<string | undefined> {
  const { defaultBranch } = await readRemote(folder, remote);
  if (!defaultBranch) return undefined;
  const ref = `refs/remotes/${remote}/${defaultBranch}`;
  if (!(await readRefs(folder, ref)).has(ref)) await fetchRemote(folder, remote, defaultBranch);
  await git(folder, 'remote', 'set-head', remote, defaultBranch).catch(() => undefined); // then it is asked again
  return defaultBranch;
}
