/*
 * Runs `commitProgress` against a fake desktop bridge that reports an agent at work on the timer's
 * project. The call has to end in a warning and `false` before anything is asked or committed.
 */
import { expect, test, vi } from 'vitest';
import { fakeGit } from '#testing/fakeGit.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { toastWarning } from '#ui/toasts/toasts.ts';
import { commitProgress } from './commitProgress.ts';

vi.mock('#ui/toasts/toasts.ts', () => ({ toastError: vi.fn(), toastSuccess: vi.fn(), toastWarning: vi.fn() }));

test('while an agent is at work, its half-written files are neither asked about nor committed', async () => {
  const { bridge } = fakeGit();
  // The `agentTask` in this answer is what stops the commit; its title returns in the warning's
  // text.
  bridge.gitGetCurrentBranches!.mockResolvedValue({ success: true, branches: {}, agentTask: 'Footer' });
  vi.stubGlobal('ipc', bridge);
  const timer = sampleTimer({ status: 'running', task_id: 'a1', task_title: 'Pins', project_id: 'p1' });
  expect(await commitProgress(timer, vi.fn())).toBe(false);
  expect(toastWarning).toHaveBeenCalledWith('Nothing was committed: Claude is still working on "Footer".');
  expect(bridge.gitCheckUncommittedChanges).not.toHaveBeenCalled();
  expect(bridge.gitCommitChanges).not.toHaveBeenCalled();
});
