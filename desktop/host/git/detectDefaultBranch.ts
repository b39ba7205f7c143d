import { readRefs } from './readRefs.ts';
import { checkRemoteName } from './refNames.ts';

const USUAL_NAMES = ['main', 'master'];

/**
 * The branch that others start from, as the last fetch found it. Never fails: it is "main" when nothing tells.
 */
export async function detectDefaultBranch(folder: string, remote = 'origin'): Promise<string> {
  try {
    checkRemoteName(remote);
    const fetched = `refs/remotes/${remote}/`;
    const usual = ['refs/heads/', fetched].flatMap((place) => USUAL_NAMES.map((name) => place + name));
    const refs = await readRefs(folder, `${fetched}HEAD`, ...usual);
    const head = refs.get(`${fetched}HEAD`);
    if (head?.startsWith(fetched)) return head.slice(fetched.length);
    return usual.find((ref) => refs.has(ref))?.replace(/.*\//, '') ?? 'main';
  } catch (error) {
    console.error('Failed to detect default branch:', error);
    return 'main';
  }
}
