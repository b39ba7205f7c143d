import { screen, within } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { vi } from 'vitest';
import type { WholeBridge } from '#core/desktop/desktopBridge.ts';
import type { CommitResult } from '#core/desktop/git.ts';

type GitCalls = {
  [Call in keyof WholeBridge as Call extends `git${string}` ? Call : never]?: ReturnType<typeof vi.fn>;
};

/**
 * The git part of the desktop program, with two repositories for every project, both on `branch`. Their changed files are
 * in `files`.
 */
export function fakeGit() {
  const git = { branch: 'main', files: { shop: ['a.txt', 'b.txt'], site: ['c.txt'] } };
  const take = (repo: string, paths: readonly string[]) => {
    const name = repo as keyof typeof git.files;
    git.files[name] = git.files[name].filter((path) => !paths.includes(path));
    return Promise.resolve({ success: true, message: '' });
  };
  const bridge: GitCalls = {
    gitGetProjectConfig: vi.fn(async () => ({
      success: true,
      config: { repos: ['shop', 'site'].map((name) => ({ name, path: name })) },
    })),
    gitGetTimerStopBehavior: vi.fn(async () => ({ success: true, behavior: 'prompt' })),
    gitGetCurrentBranches: vi.fn(async () => ({ success: true, branches: { shop: git.branch, site: git.branch } })),
    gitCheckUncommittedChanges: vi.fn(async () => ({
      success: true,
      repos: Object.entries(git.files).map(([name, paths]) => ({
        name,
        hasChanges: paths.length > 0,
        files: paths.map((path) => ({ path, status: 'M' })),
      })),
      unread: [],
    })),
    gitCommitChanges: vi.fn(async (message: string) => {
      const results: readonly CommitResult[] = Object.entries(git.files).map(([repo, paths]) => ({
        repo,
        success: true,
        message: paths.length > 0 ? `Committed changes: "WIP: ${message}"` : 'No changes to commit',
        commit: paths.length > 0 ? { branch: git.branch, fileCount: paths.length } : undefined,
      }));
      git.files = { shop: [], site: [] };
      return { success: true, results };
    }),
    gitDiscardFiles: vi.fn(take),
    gitStashFiles: vi.fn(take),
    gitStashChanges: vi.fn(async () => ({ success: true, message: '', repos: [] })),
    gitForceCheckout: vi.fn(async () => ({ success: true, results: [] })),
    gitCreatePR: vi.fn(async () => ({ success: true, results: [] })),
    gitUpdatePR: vi.fn(async () => ({ success: true, results: [] })),
  };
  return Object.assign(git, { bridge });
}

/** Chooses in the dialog what becomes of a changed file. */
export async function chooseAction(repository: string, path: string, action: string): Promise<void> {
  const toggle = await screen.findByRole('button', { name: `Files of ${repository}` });
  if (toggle.getAttribute('aria-expanded') === 'false') await userEvent.click(toggle);
  await userEvent.click(within(screen.getByRole('group', { name: path })).getByRole('button', { name: action }));
}
