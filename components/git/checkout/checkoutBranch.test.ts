/*
 * Drives checkoutBranch through its dialog, with a fake desktop bridge whose answers each test
 * sets and with toasts replaced by spies. Only the bridge and the toasts are faked, so the
 * attempt, the repository states and the dialog run as they do in the program. A call that fails
 * stays pending until its dialog ends, which is why the tests hold or drop its promise and don't
 * await it at once.
 */
import { act, screen, waitFor, within } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import type { DesktopBridge } from '#core/desktop/desktopBridge.ts';
import type { RepositoryChanges } from '#core/desktop/git.ts';
import { toastNotification, toastSuccess } from '#ui/toasts/toasts.ts';
import { checkoutBranch } from './checkoutBranch.ts';

// Vitest hoists this above the imports, so checkoutBranch and what it uses already get the spies
// when they load.
vi.mock('#ui/toasts/toasts.ts', () => ({
  toastSuccess: vi.fn(),
  toastError: vi.fn(),
  toastNotification: vi.fn(),
}));

const repos = ['site', 'api'].map((name) => ({ name, path: name }));
/**
 * The cast stands in for a full entry: withoutResults reads just these two fields.
 */
const changes = (name: string, hasChanges: boolean) => ({ name, hasChanges }) as RepositoryChanges;
const done = { success: true, message: '' };
const failed = { success: false, message: 'Git error: no network', error: 'no network' };

const host = {
  gitCheckoutBranch: vi.fn<NonNullable<DesktopBridge['gitCheckoutBranch']>>(),
  gitGetProjectConfig: vi.fn<NonNullable<DesktopBridge['gitGetProjectConfig']>>(),
  // Fixed for all tests: 'site' has changes and 'api' has none, so after a failure as a whole
  // 'site' starts as failed and 'api' as clean.
  gitCheckUncommittedChanges: async () =>
    ({ success: true, repos: [changes('site', true), changes('api', false)], unread: [] }) as const,
} satisfies DesktopBridge;

beforeAll(() => import('./GitErrorModalV2.tsx')); // else the first test waits for it
beforeEach(() => {
  vi.mocked(toastSuccess).mockReset();
  host.gitCheckoutBranch.mockReset();
  // mockReset also drops leftover answers, so the usual two repositories are set again before each
  // test.
  host.gitGetProjectConfig.mockReset().mockResolvedValue({ success: true, config: { repos } });
  vi.stubGlobal('ipc', host);
});

test('when git as a whole fails, the repositories are looked at, and what is clean is tried again', async () => {
  // tryCheckout logs the error that it catches, which would clutter the test output.
  vi.spyOn(console, 'error').mockReturnValue();
  host.gitCheckoutBranch.mockRejectedValueOnce(new Error('the program is busy'));
  // Not awaited here: it resolves only when the dialog has been dealt with, further down.
  const ended = checkoutBranch('task-1', 'b1', { isTimerRunning: true });
  const dialog = within(await screen.findByRole('dialog', { name: 'Git Checkout Error' }));
  expect(dialog.getByText('An error occurred during git checkout: the program is busy')).toBeTruthy();
  expect(dialog.getByText('1 of 2 repos resolved')).toBeTruthy();
  expect(dialog.getByText('Repository has uncommitted changes')).toBeTruthy();

  const press = (name: string) => userEvent.click(dialog.getByRole('button', { name }));
  // From here both repositories fail in each attempt. 'site' is skipped before the next one, and
  // withResults keeps it skipped although its result says failed, so only 'api' turns up as
  // failed.
  host.gitCheckoutBranch.mockResolvedValue({
    success: true,
    results: [
      { repo: 'site', ...failed },
      { repo: 'api', ...failed },
    ],
  });
  await press('Skip This Repo');
  expect(document.activeElement?.textContent).toContain('Proceed'); // the pressed button is gone
  await press('Proceed');
  expect(await dialog.findByText('Git error: no network')).toBeTruthy(); // of the clean one
  expect(dialog.getByText('1 of 2 repos resolved')).toBeTruthy();

  // Now 'api' succeeds. 'site' still answers with a failure, which must not undo the skip.
  host.gitCheckoutBranch.mockResolvedValue({
    success: true,
    results: [
      { repo: 'site', ...failed },
      { repo: 'api', ...done },
    ],
  });
  // Retry makes the third and last call: the first one was rejected and the first Proceed made the
  // second. With 'api' on the branch and 'site' skipped, the next Proceed only closes the dialog.
  await press('Retry');
  await press('Proceed');
  await act(() => ended);
  expect(screen.queryByRole('dialog')).toBeNull();
  expect(host.gitCheckoutBranch).toHaveBeenCalledTimes(3);
  expect(toastSuccess).not.toHaveBeenCalled(); // one was left as it is
});

test('another checkout takes the place of one that failed', async () => {
  host.gitCheckoutBranch.mockResolvedValueOnce({ success: true, results: [{ repo: 'site', ...failed }] });
  void checkoutBranch('task-1', 'b1');
  await screen.findByRole('dialog');
  const notes = ['Commits made on no branch are kept in "kept-0c280eed".'];
  // Both repositories carry the same note, which is expected as one toast that names the two.
  const results = ['site', 'api'].map((repo) => ({ repo, ...done, notes }));
  host.gitCheckoutBranch.mockResolvedValueOnce({ success: true, results });
  // Beginning this checkout aborts the signal of the first, whose dialog closes without a success
  // toast of its own.
  await act(() => checkoutBranch('task-2', 'b1'));
  expect(toastNotification).toHaveBeenCalledExactlyOnceWith('site and api', notes[0]);
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  expect(vi.mocked(toastSuccess).mock.calls).toEqual([["Checked out branch 'task-2' in all 2 repos"]]);
});

test('who has not set up git is not told that it failed', async () => {
  host.gitGetProjectConfig.mockResolvedValue({ success: true, config: null });
  host.gitCheckoutBranch.mockResolvedValue({ success: true, results: [{ repo: 'site', ...failed }] });
  // With a project the empty configuration ends the call, and without one the list is empty from
  // the start. Both return before a dialog is loaded.
  for (const projectId of ['b1', null]) await checkoutBranch('task-1', projectId);
  expect(screen.queryByRole('dialog')).toBeNull();
});
