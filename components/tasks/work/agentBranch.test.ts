/*
 * Checks which branch an agent gets, and when it gets none, by running agentBranch against a fake
 * git bridge and answering the dialogs that come up. Each test shapes the repositories, the
 * current branches or the checkout result, calls prepare, and then looks at the outcome and at the
 * checkouts that were made. An outcome of undefined means that no agent may start. Two tests go on
 * to the checkout that follows a timer's start, since both must get along in the same
 * repositories.
 */
import { act, screen, waitFor, within } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { beforeEach, expect, test, vi } from 'vitest';
import { clearPersonalState } from '#core/session/personalState.ts';
import { createAppStore } from '#core/store/createAppStore.ts';
import { fakeGit } from '#testing/fakeGit.ts';
import { sampleUserData } from '#testing/samples/person.ts';
import { sampleTask } from '#testing/samples/task.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { toastError, toastWarning } from '#ui/toasts/toasts.ts';
import { checkoutTaskBranchAfterStart } from '../../git/checkout/checkoutTaskBranchAfterStart.ts';
import { setTaskBranch } from '../../git/taskBranch/taskBranch.ts';
import { agentBranch } from './agentBranch.ts';

vi.mock('#ui/toasts/toasts.ts', () => ({ toastError: vi.fn(), toastSuccess: vi.fn(), toastWarning: vi.fn() }));

/**
 * This branch differs from the 'task-1' set for the task below, so an outcome shows which of the
 * two sources was used.
 */
const task = sampleTask({ project_id: 'p1', branch: 'of-the-server' });
const gitCheckoutBranch = vi.fn();
const gitGetCurrentBranches = vi.fn();

let git: ReturnType<typeof fakeGit>;
beforeEach(() => {
  // Dialogs and other personal state would otherwise leak from one test into the next; it has to
  // come before the task's branch is set.
  clearPersonalState();
  git = fakeGit();
  git.files = { shop: [], site: [] };
  // The two mocks come after the spread, so they replace the fake's own versions of these calls.
  vi.stubGlobal('ipc', { ...git.bridge, gitCheckoutBranch, gitGetCurrentBranches });
  setTaskBranch(task.id, 'task-1');
  // Neither repository is on 'task-1' by default, so a checkout is needed unless a test says
  // otherwise.
  gitGetCurrentBranches.mockReset().mockResolvedValue({ success: true, branches: { shop: 'trunk', site: 'develop' } });
  gitCheckoutBranch.mockReset().mockResolvedValue({ success: true, results: [{ repo: 'shop', success: true }] });
});

/** Prepares for an agent while the person's timer runs on something; `ready` tells the outcome. */
function prepare(timedTask: string = task.id) {
  const timer = sampleTimer({ status: 'running', task_id: timedTask, task_title: 'Price list', project_id: 'p2' });
  const ready = vi.fn();
  void agentBranch(createAppStore({ userData: sampleUserData(), timers: [timer] }), task).then(ready);
  return ready;
}
/**
 * Waits for the button, as the dialogs appear after several asynchronous steps.
 */
const press = async (name: string) => userEvent.click(await screen.findByRole('button', { name }));

test('without repositories here nothing is asked, and the branch is what the server says', async () => {
  // Without a configuration the project counts as having no repositories here, and agentBranch
  // returns the task's own branch before it looks at timers.
  git.bridge.gitGetProjectConfig!.mockResolvedValue({ success: true, config: null });
  const ready = prepare('another');
  await waitFor(() => expect(ready).toHaveBeenCalledWith({ branchName: 'of-the-server' }));
  expect(gitCheckoutBranch).not.toHaveBeenCalled();
});

// The second value is what agentBranch resolves to: undefined after a refusal, the branch after
// consent. It also decides the expected number of checkouts, 0 or 1.
test.each([
  ['Cancel', undefined],
  ['Change Branch', { branchName: 'task-1' }],
])("whoever works on another task in the same repositories is asked first: '%s'", async (answer, outcome) => {
  // The timer belongs to another task in project p2, whose repositories overlap with those of p1
  // in the fake; without a shared path there would be no question.
  const ready = prepare('another');
  const question = await screen.findByRole('alertdialog', { name: 'Change the branch under your work?' });
  expect(question.textContent).toContain('Your timer runs on "Price list"');
  await press(answer);
  await waitFor(() => expect(ready).toHaveBeenCalledWith(outcome));
  expect(gitCheckoutBranch).toHaveBeenCalledTimes(outcome ? 1 : 0);
});

// The timer runs on the very task here, so the question about changing branches is skipped and the
// first dialog is the one about the failure.
test('a checkout that fails offers neither a timer nor an agent on another branch', async () => {
  const failed = { repo: 'shop', success: false, message: 'Git error: no network', error: 'no network' };
  gitCheckoutBranch.mockResolvedValue({ success: true, results: [failed] });
  const ready = prepare();
  const dialog = within(await screen.findByRole('dialog', { name: 'Git Checkout Failed' }));
  const offered = dialog.getAllByRole('button').map(({ textContent }) => textContent);
  // Buttons without text, such as icons, are left out. What remains must offer no way to go on
  // without the branch.
  expect(offered.filter(Boolean)).toEqual(['Retry', 'Cancel']);
  await press('Cancel');
  await waitFor(() => expect(ready).toHaveBeenCalledWith(undefined));
});

test('a branch that is checked out already follows what was pushed to it, and nobody waits for more than an answer', async () => {
  // Being on the branch already does not skip the checkout, which is what brings in pushed work.
  gitGetCurrentBranches.mockResolvedValue({ success: true, branches: { shop: 'task-1', site: 'task-1' } });
  // Uncommitted changes stop that update but not the agent, because the files are on the right
  // branch anyway.
  const changed = { repo: 'shop', success: false, message: 'Repository has uncommitted changes.' };
  gitCheckoutBranch.mockResolvedValue({ success: true, results: [changed] });
  const ready = prepare();
  await waitFor(() => expect(ready).toHaveBeenCalledWith({ branchName: 'task-1' }));
  await checkoutTaskBranchAfterStart('task-1', task);
  // One call comes from preparing the agent and one from the timer's checkout, with identical
  // arguments.
  expect(gitCheckoutBranch.mock.calls).toEqual(Array(2).fill(['task-1', 'p1', ['task-1']]));
  expect(screen.queryByRole('dialog')).toBeNull();
});

test('a sign-out answers a question with no', async () => {
  // One changed file on another branch is enough to bring up the dialog that is left unanswered
  // here.
  git.files = { shop: ['a.txt'], site: [] };
  const ready = prepare();
  await screen.findByRole('dialog', { name: 'Uncommitted Changes Detected' });
  // Clearing the personal state is what a sign-out does to open questions; without an answer the
  // promise would stay pending and the caller busy for good.
  act(clearPersonalState);
  await waitFor(() => expect(ready).toHaveBeenCalledWith(undefined));
  expect(gitCheckoutBranch).not.toHaveBeenCalled();
});

test('while an agent is at work, its branch gives way neither to another one nor to a timer', async () => {
  git.files = { shop: ['half-done.ts'], site: [] };
  // agentTask in the answer marks the repositories as in use by an agent. Both the agent's and the
  // timer's checkout have to respect it, despite the changed file that would otherwise raise a
  // dialog.
  gitGetCurrentBranches.mockResolvedValue({ success: true, branches: { shop: 'task-9' }, agentTask: 'Footer' });
  const ready = prepare();
  await waitFor(() => expect(ready).toHaveBeenCalledWith(undefined));
  expect(toastError).toHaveBeenCalledWith(expect.stringContaining('Claude is working on "Footer"'));
  // A timer is not held up by this: its checkout is skipped with a warning, whereas a second agent
  // is refused with an error.
  await checkoutTaskBranchAfterStart('task-1', task);
  expect(toastWarning).toHaveBeenCalledWith(expect.stringContaining("'task-1' was not checked out"));
  expect(screen.queryByRole('dialog')).toBeNull(); // its files are nobody else's to stash
  expect(gitCheckoutBranch).not.toHaveBeenCalled();
});
