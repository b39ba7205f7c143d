/*
 * Carries out the chosen discards and stashes and then asks git what is left. Each file gets a
 * step in one shared list, which goes to `show`: it starts as pending, is settled from the answer
 * to the call, and a discard is settled again from a fresh status. A last step of its own judges
 * the remainder, where files on ignore or commit are expected and others are an error. The result
 * is read off the steps at the end, after both rounds.
 */
import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import type { FileOfRepository, RepositoryChanges } from '#core/desktop/git.ts';
import { discardOrStash } from '../discardOrStash.ts';
import { type ChosenRepository, filesOn } from './changedFiles.ts';
import { type FileStep, keepSteps, type Outcome } from './fileSteps.ts';

interface Watcher {
  /** What goes on right now. */
  readonly report: (text: string) => void;
  readonly show: (steps: readonly FileStep[]) => void;
}

/**
 * `call` names the bridge method for `discardOrStash`; `as const` keeps it a literal instead of a
 * plain string.
 */
const WAYS = {
  discard: {
    call: 'gitDiscardFiles',
    doing: 'Discarding',
    begun: 'Discarding changes...',
    done: 'Successfully discarded',
    failed: 'Discard failed',
  },
  stash: {
    call: 'gitStashFiles',
    doing: 'Stashing',
    begun: 'Starting stash...',
    done: 'Successfully stashed',
    failed: 'Stash failed',
  },
} as const;

/**
 * Discards and stashes the files that are to be, one repository after the other, and has git say whether they are gone.
 * Resolves to whether that worked for all of them.
 */
export async function runFileActions(
  repositories: readonly ChosenRepository[],
  projectId: string,
  { report, show }: Watcher,
): Promise<boolean> {
  const steps = keepSteps(show);
  report('Initializing file operations...');
  for (const repository of repositories) {
    const { name } = repository;
    const pathsOn = (action: 'ignore' | 'discard' | 'stash') => filesOn([repository], action).map(({ path }) => path);
    steps.add(name, 'ignore', pathsOn('ignore'), { status: 'success', message: 'File ignored (no action taken)' });

    for (const action of ['discard', 'stash'] as const) {
      const paths = pathsOn(action);
      if (paths.length === 0) continue;
      const { call, doing, begun, done, failed } = WAYS[action];
      report(`${doing} ${paths.length} files in ${name}...`);
      steps.add(name, action, paths, { status: 'pending', message: begun });
      // Awaited inside the loop, so a repository's stash begins only after its discard was
      // answered. A rejection leaves before the verification, and `run` in useChangesDecision
      // makes it the failure text.
      const answer = await discardOrStash(call, name, paths, projectId);
      steps.settle(name, action, ({ file }) => {
        // A file without a result of its own takes the success and message of the whole answer:
        // with a.ts and b.ts sent and a result for a.ts alone, b.ts follows the answer.
        const { success, message } = answer.results?.find((result) => result.file === file) ?? answer;
        return { status: success ? 'success' : 'error', message: message || (success ? done : failed) };
      });
    }
  }

  report('Verifying operations with git status...');
  steps.add('system', 'verification', ['git-status'], { status: 'pending', message: 'Checking git status...' });
  const { changed, outcome } = await checkStatus(repositories, projectId);
  steps.settle('system', 'verification', () => outcome);
  // Only discards are checked file by file. After a failed status check `changed` is empty, so
  // they keep their first outcome and the system step carries the error.
  for (const { name, files } of changed) {
    const left = new Set(files.map(({ path }) => path));
    steps.settle(name, 'discard', ({ file, status }) => {
      if (status !== 'success') return undefined;
      if (left.has(file)) return { status: 'error', message: 'File still has changes - discard may have failed' };
      return { status, message: 'Verified: file changes discarded' };
    });
  }
  return !steps.hasFailed();
}

async function checkStatus(
  repositories: readonly ChosenRepository[],
  projectId: string,
): Promise<{ readonly changed: readonly RepositoryChanges[]; readonly outcome: Outcome }> {
  const failed = (message: string) => ({ changed: [], outcome: { status: 'error', message } }) as const;
  try {
    const answer = await desktopBridge()?.gitCheckUncommittedChanges?.(projectId);
    if (!answer) return failed('Cannot verify: missing projectId or IPC method');
    if (!answer.success) return failed(`Git status check failed: ${answer.error}`);
    const acted = filesOn(repositories, 'discard', 'stash');
    // A repository that can't be read matters only if something in it was to be discarded or
    // stashed.
    const unread = answer.unread.find(({ name }) => acted.some(({ repo }) => repo === name));
    if (unread) return failed(`Git status check failed: ${unread.name}: ${unread.message}`);
    return { changed: answer.repos, outcome: judgeRemainder(repositories, answer.repos) };
  } catch (error) {
    return failed(`Verification failed: ${(error as Error).message}`);
  }
}

/** Files on Commit are no leftovers: they are committed next, or a skip leaves them. */
function judgeRemainder(repositories: readonly ChosenRepository[], changed: readonly RepositoryChanges[]): Outcome {
  const namesOf = (files: readonly FileOfRepository[]) => files.map(({ repo, path }) => `${repo}:${path}`);
  const left = changed.flatMap(({ name, files }) => files.map(({ path }) => `${name}:${path}`));
  if (left.length === 0) return { status: 'success', message: 'All repositories are clean - operations successful!' };
  const ignored = namesOf(filesOn(repositories, 'ignore'));
  const expected = new Set([...ignored, ...namesOf(filesOn(repositories, 'commit'))]);
  // With site:a.ts on ignore, site:b.ts on commit and site:c.ts also left, only site:c.ts is
  // unexpected, and the message ends in "site:c.ts (Ignored: site:a.ts)". Both sides must build
  // their keys as name:path to match.
  const unexpected = left.filter((file) => !expected.has(file));
  if (unexpected.length > 0) {
    const aside = ignored.length > 0 ? ` (Ignored: ${ignored.join(', ')})` : '';
    return { status: 'error', message: `Unexpected remaining changes: ${unexpected.join(', ')}${aside}` };
  }
  const aside = ignored.length > 0 ? ` Remaining files were intentionally ignored: ${ignored.join(', ')}` : '';
  return { status: 'success', message: `All operations completed.${aside}` };
}
