import { gitWith } from '../git.ts';

/** A list is short. */
const LIST_TIMEOUT_MS = 20_000;

interface RemoteBranches {
  /** None when the remote does not say. */
  readonly defaultBranch: string | undefined;
  readonly branches: ReadonlySet<string>;
}

/** Asks a remote for its default branch and, of these, for the branches that it has. One that does not answer is given up. */
export async function readRemote(
  folder: string,
  remote: string,
  ...branches: readonly string[]
): Promise<RemoteBranches> {
  const refs = ['HEAD', ...branches.map((branch) => `refs/heads/${branch}`)];
  const options = { timeoutMs: LIST_TIMEOUT_MS };
  const answer = await gitWith(folder, options, 'ls-remote', '--symref', '--', remote, ...refs);
  const lines = answer.split('\n').map((line) => line.split('\t') as [found: string, ref: string]);
  const head = lines.find(([found, ref]) => ref === 'HEAD' && found.startsWith('ref: refs/heads/'));
  const present = new Set(lines.map(([, ref]) => ref));
  return {
    defaultBranch: head?.[0].slice('ref: refs/heads/'.length),
    branches: new Set(branches.filter((branch) => present.has(`refs/heads/${branch}`))),
  };
}
