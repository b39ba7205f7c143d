/*
 * Builds the answers to the page's requests about changed files, bound to the given settings.
 * Requests that name one repository share a wrapper that finds its folder, waits for its turn and
 * turns what is thrown into an answer. Requests for several repositories take them one after
 * another, with a result for each, so one failure doesn't hide the others. Stashing and discarding
 * read the status within their turn and act on the changes found there, not on the paths as they
 * were sent.
 */
import { existsSync } from 'node:fs';
import type { CommitResult, FileOfRepository } from '#core/desktop/git.ts';
import type { Stashed, Told } from '#core/desktop/messages.ts';
import type { Answers } from '../../channels.ts';
import type { Settings } from '../../settings.ts';
import { refuseAgentFiles } from '../agentBranches.ts';
import { changeInTurn } from '../changeInTurn.ts';
import { findRepositoryPath } from '../findRepositoryPath.ts';
import { repositoryListAnswers } from '../listRepositories.ts';
import { refuseSharedName, repositoriesOf, type RepoTarget } from '../repositories.ts';
import { type Choice, commitChanges } from './commitChanges.ts';
import { discardChanges } from './discardChanges.ts';
import { readChanges } from './readChanges.ts';
import { isInWay } from './readStatus.ts';
import { hasStashedPart, stashChanges } from './stashChanges.ts';

/** What the page asks of changed files: to list, commit, stash or discard them. */
export function workTreeAnswers(settings: Settings) {
  /** Puts files away in the repository that the page names. */
  async function inRepository<Answer extends Told>(
    name: string,
    projectId: string | null | undefined,
    doing: string,
    change: (folder: string) => Promise<Answer>,
  ): Promise<Answer | Stashed> {
    // Finding the folder is inside as well, so an error there also reaches the page as an answer.
    try {
      const folder = findRepositoryPath(settings, name, projectId);
      if (!folder) {
        const message = `Repository '${name}' not found in configured repositories for project ${projectId || 'global'}`;
        return { success: false, message };
      }
      if (!existsSync(folder)) return { success: false, message: `Repository directory does not exist: ${folder}` };
      return await changeInTurn(folder, () => {
        // Within the turn and before the change: when this throws, the change has not begun.
        refuseAgentFiles(folder);
        return change(folder);
      });
    } catch (error) {
      const message = `Failed to ${doing} files: ${(error as Error).message}`;
      // A failure may come after part of the files went into a stash, and the page has to know
      // that there is one.
      return { success: false, message, hasStashed: hasStashedPart(error) };
    }
  }

  return {
    ...repositoryListAnswers(settings),

    'git-commit-changes': async (
      message,
      projectId,
      leftOut?: readonly FileOfRepository[],
      secrets?: readonly FileOfRepository[],
    ) => {
      const results = await oneByOne(repositoriesOf(settings, projectId), async (repository) => {
        // Keeps "nobody was asked" (undefined) apart from "nothing was picked here" (an empty
        // list). With `{ repo: 'shop', path: 'left' }` left out, 'shop' gets `['left']` and the
        // others get `[]`.
        const pathsHere = (files?: readonly FileOfRepository[]) =>
          files?.filter(({ repo }) => repo === repository.name).map(({ path }) => path);
        const choice = { leftOut: pathsHere(leftOut), secrets: pathsHere(secrets) };
        return { repo: repository.name, ...(await commitOne(repository, `WIP: ${message}`, choice)) };
      });
      // Says only that all repositories were visited; whether a commit failed is in its own
      // result.
      return { success: true, results };
    },

    'git-stash-changes': async (projectId) => {
      const repos = await oneByOne(repositoriesOf(settings, projectId), async (repository) => ({
        name: repository.name,
        ...(await stashOne(repository)),
      }));
      // Also true without any repositories.
      const success = repos.every((repository) => repository.success);
      return { success, message: success ? 'All changes stashed' : 'Some stashes failed', repos };
    },

    'git-discard-files': (name, paths, projectId) =>
      inRepository(name, projectId, 'discard', async (folder) => {
        console.log('[GIT-DISCARD]', name, projectId, paths);
        const { behind } = await readChanges(folder);
        // A path sent twice is discarded once, and one without changes adds nothing here; it is
        // reported below.
        const failures = await discardChanges(folder, [...new Set(paths)].flatMap(behind));
        // Goes through the paths as sent, so the page finds an entry for each, repeated ones
        // included.
        const results = paths.map((file) => {
          const changes = behind(file);
          const failure = changes.map((change) => failures.get(change)).find(Boolean)?.message;
          // No message means success. A path without changes gets its own, and otherwise the first
          // failure among its changes counts.
          const message = changes.length > 0 ? failure : `File '${file}' not found in git status`;
          return { file, success: !message, message: message ?? 'Successfully discarded' };
        });
        console.log('[GIT-DISCARD]', results);
        const failed = results.filter(({ success }) => !success).length;
        const done = results.length - failed;
        const message = failed
          ? `Processed ${results.length} files: ${done} succeeded, ${failed} failed`
          : `Successfully discarded ${done} file(s)`;
        // A single failure makes the whole answer one, though the other files are discarded by
        // then.
        return { success: !failed, message, results };
      }),

    'git-stash-files': (name, paths, projectId) =>
      inRepository(name, projectId, 'stash', async (folder) => {
        console.log('[GIT-STASH-FILES]', name, projectId, paths);
        const status = await readChanges(folder);
        // A path stays only if the status just read has a change for it, so what git gets to see
        // comes from the status.
        const chosen = [...new Set(paths)].filter((path) => status.behind(path).length > 0);
        if (chosen.length < paths.length) {
          console.log(
            '[GIT-STASH-FILES] Files with no changes to stash:',
            paths.filter((path) => !chosen.includes(path)),
          );
        }
        if (chosen.length === 0) return { success: true, message: 'No files with changes to stash' };
        await stashChanges(
          folder,
          status,
          chosen.flatMap(status.behind),
          `Selective stash ${new Date().toISOString()}`,
        );
        // Counts paths, not changes: a renamed file is one, though it has two names.
        return { success: true, message: `Successfully stashed ${chosen.length} file(s)`, hasStashed: true };
      }),
  } satisfies Partial<Answers>;
}

async function commitOne(repository: RepoTarget, message: string, choice: Choice): Promise<Omit<CommitResult, 'repo'>> {
  const { path } = repository;
  if (!existsSync(path)) {
    const error = `Directory not found: ${path}`;
    return { success: false, message: `Repository directory does not exist: ${path}`, error };
  }
  try {
    // The check for a shared name is handed over, not called here, so it is up to the commit when
    // it runs, and what it throws ends up in the answer below.
    const done = await changeInTurn(path, () =>
      commitChanges(path, message, choice, () => refuseSharedName(repository)),
    );
    // Nothing to commit is a success too. `done` is spread in either case, so secrets that were
    // held back are named even then.
    return {
      success: true,
      message: done.commit ? `Committed changes: "${message}"` : 'No changes to commit',
      ...done,
    };
  } catch (failure) {
    const error = (failure as Error).message;
    return { success: false, message: `Git commit error: ${error}`, error };
  }
}

async function stashOne(repository: RepoTarget): Promise<Stashed> {
  const { name, path } = repository;
  if (!existsSync(path)) return { success: false, message: `Directory not found: ${path}` };
  try {
    return await changeInTurn(path, async () => {
      const status = await readChanges(path);
      const changes = status.files.filter(isInWay); // without its secrets, what people develop doesn't run
      // Comes before both refusals, so a repository with nothing to stash succeeds even where a
      // stash would be refused.
      if (changes.length === 0) return { success: true, message: 'No changes to stash' };
      refuseSharedName(repository);
      refuseAgentFiles(path);
      await stashChanges(path, status, changes, `Auto-stash ${new Date().toISOString()}`);
      return { success: true, message: 'Changes stashed successfully', hasStashed: true };
    });
  } catch (error) {
    // The error becomes a result, so the repositories after this one still get their turn.
    console.error(`Failed to stash in ${name}:`, error);
    return { success: false, message: (error as Error).message, hasStashed: hasStashedPart(error) };
  }
}

/** A change at a time, so that one that fails is known before the next begins. */
async function oneByOne<Item, Result>(items: readonly Item[], change: (item: Item) => Promise<Result>) {
  const results: Result[] = [];
  // An error thrown here would end the loop and lose the earlier results, so `commitOne` and
  // `stashOne` turn theirs into results.
  for (const item of items) results.push(await change(item));
  return results;
}
