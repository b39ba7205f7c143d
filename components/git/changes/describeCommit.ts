import type { CommitResult } from '#core/desktop/git.ts';
import { counted } from '#core/lib/counted.ts';
import { listed } from '#core/lib/listed.ts';
import { nameFiles } from './nameFiles.ts';

/** A message is short: the files themselves stand in the next dialog, and in git. */
const MOST_NAMES = 3;

/** Tells of a commit that nobody was asked about; nothing when there is nothing to tell. */
export function describeCommit(results: readonly CommitResult[]): string | undefined {
  const committed = results.flatMap(({ repo, commit }) => (commit ? [{ repo, ...commit }] : []));
  const commits = [...new Set(committed.map(({ branch }) => branch))].map((branch) => {
    const made = committed.filter((commit) => commit.branch === branch);
    const files = made.reduce((sum, { fileCount }) => sum + fileCount, 0);
    return `${counted(files, 'file')} to ${branch} in ${listed(made.map(({ repo }) => repo))}`;
  });
  const secrets = results.flatMap(({ repo, secrets = [] }) =>
    secrets.map((path) => (results.length > 1 ? `${repo}/${path}` : path)),
  );
  const sentences = [
    commits.length > 0 && `Committed ${listed(commits)}.`,
    secrets.length > 0 && `Left out: ${nameFiles(secrets, MOST_NAMES)}.`,
  ];
  return sentences.filter(Boolean).join(' ') || undefined;
}
