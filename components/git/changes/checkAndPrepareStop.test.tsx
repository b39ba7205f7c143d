/*
 * Runs `checkAndPrepareStop` against a fake git bridge and answers its dialog as a person would.
 * The tests look at two things: what the call resolves to, which says whether the next step may
 * follow, and which bridge functions were called with what. A call stays pending while its
 * question is open, so `ask` hands back a mock that records the answer instead of a promise. The
 * bridge is made anew before each test, and a test changes its answers before it asks.
 */
import { act, screen, waitFor, within } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { beforeEach, expect, test, vi } from 'vitest';
import { clearPersonalState } from '#core/session/personalState.ts';
import { endSession, startSession } from '#core/session/session.ts';
import { chooseAction, fakeGit } from '#testing/fakeGit.ts';
import { sampleUserData } from '#testing/samples/person.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import { type ChangesQuestion, checkAndPrepareStop } from './checkAndPrepareStop.ts';
import { promisedPushes } from './promisedPushes.ts';

// Vitest hoists this above the imports, so the code under test gets these mocks as well, and the
// tests can read the texts from them.
vi.mock('#ui/toasts/toasts.ts', () => ({ toastError: vi.fn(), toastSuccess: vi.fn(), toastWarning: vi.fn() }));

const TASK = { id: 'a1', title: 'Fix login', project_id: 'p1' };

let git: ReturnType<typeof fakeGit>;
beforeEach(() => {
  clearPersonalState();
  git = fakeGit();
  vi.stubGlobal('ipc', git.bridge);
  // The toast mocks live as long as the whole file. Without this, calls from an earlier test would
  // count in the comparison of all toasts further down. What the fake bridge answers is kept, as
  // only the records are cleared.
  vi.clearAllMocks();
});

/** Asks whether a timer may stop; `decided` tells the answer, once there is one. */
function ask(question: ChangesQuestion = {}) {
  // Not awaited: the promise settles after the dialog is answered, and that is for the test to do
  // once `ask` has returned.
  const decided = vi.fn();
  void checkAndPrepareStop(TASK, question).then(decided);
  return decided;
}

/**
 * Has to wait, because the dialog is loaded on demand and appears some time after the question was
 * put.
 */
const button = (name: string | RegExp) => screen.findByRole('button', { name });
const press = async (name: string | RegExp) => userEvent.click(await button(name));

const letAgentWork = () =>
  void git.bridge.gitGetCurrentBranches!.mockResolvedValue({ success: true, branches: {}, agentTask: 'Pins' });

// The rows leave `dealWithChanges` at different points: without repositories it resolves to
// nothing, a setting that cannot be read ends in its `catch`, and an agent at work returns before
// the setting is acted on. The timer stops in all of them, since a failure here must not keep it
// running.
test.each<[string, () => void]>([
  ['there is no desktop program', () => vi.stubGlobal('ipc', undefined)],
  [
    'the project has no repository here',
    () => git.bridge.gitGetProjectConfig!.mockResolvedValue({ success: true, config: null }),
  ],
  [
    'the setting cannot be read',
    () => git.bridge.gitGetTimerStopBehavior!.mockRejectedValue(new Error('Settings broken')),
  ],
  [
    'changes are left as they are',
    () => git.bridge.gitGetTimerStopBehavior!.mockResolvedValue({ success: true, behavior: 'leave-as-is' }),
  ],
  ['an agent is at work there', letAgentWork],
  [
    'an agent is at work there, and all is committed by itself',
    () => {
      // Both are set because their order matters: the agent is looked for before the automatic
      // commit, which would otherwise take in its half-done work.
      letAgentWork();
      git.bridge.gitGetTimerStopBehavior!.mockResolvedValue({ success: true, behavior: 'auto-commit' });
    },
  ],
  ['nothing is changed', () => (git.files = { shop: [], site: [] })],
  [
    'there is only a new file with secrets',
    () => {
      // `before` defaults to 'stop', and then a repository is worth asking about only if it has a
      // file that is not a new secret.
      const repos = [{ name: 'shop', hasChanges: true, files: [{ path: '.env', status: '?' }] }];
      git.bridge.gitCheckUncommittedChanges!.mockResolvedValue({ success: true, repos, unread: [] });
    },
  ],
  ['git fails', () => git.bridge.gitCheckUncommittedChanges!.mockResolvedValue({ success: false, error: 'No git' })],
])('a timer stops at once when %s', async (_, arrange) => {
  vi.spyOn(console, 'error').mockReturnValue();
  arrange();
  const decided = ask();
  await waitFor(() => expect(decided).toHaveBeenCalledWith(true));
  expect(screen.queryByRole('dialog')).toBeNull();
  expect(git.bridge.gitCommitChanges).not.toHaveBeenCalled();
});

test('what has changed on the next branch itself is no reason to ask before its checkout', async () => {
  // Changes on the very branch that comes next can stay where they are. With `task-a1` as the next
  // branch, the same files would be carried over to it, so the question appears.
  const stays = ask({ before: 'checkout', branch: 'main' });
  await waitFor(() => expect(stays).toHaveBeenCalledWith(true));
  ask({ before: 'checkout', branch: 'task-a1' });
  await screen.findByRole('dialog');
});

// Both ways end with `hasLeft` true: a skip because it brings no commits, an agent because changed
// files were found. `lateCommits` is then given a callback that publishes a later commit for
// `task-a0`.
test.each([
  ['a person', () => press("Skip (Don't Commit)")],
  [
    'an agent at work',
    async (decided: () => void) => {
      await waitFor(() => expect(decided).toHaveBeenCalledWith(true));
      // While the agent is at work, a checkout goes ahead without a dialog, and there would be no
      // message to type below.
      git.bridge.gitGetCurrentBranches!.mockResolvedValue({ success: true, branches: {} }); // it has ended
    },
  ],
])(
  'what %s leaves at a stop is published once it is committed on the way to the next branch; what comes later is not',
  async (who, leave) => {
    git.branch = 'task-a0';
    if (who !== 'a person') letAgentWork();
    await leave(ask({ branch: 'task-a0' }));
    // The first commit uses up what was expected from the stop. The second is made on the same
    // branch, yet must not reach the pull request of `task-a0`.
    for (const message of ['The last pin', 'Already the next task']) {
      const decided = ask({ before: 'checkout', branch: 'task-a1' });
      await userEvent.type(await screen.findByLabelText('Commit Message'), message);
      await press('Commit & Continue');
      await waitFor(() => expect(decided).toHaveBeenCalledWith(true));
      git.files = { shop: ['d.txt'], site: [] };
    }
    // `checkAndPrepareStop` doesn't wait for the pushes it adds, so its answer alone doesn't mean
    // that they have run.
    await promisedPushes.whenDone();
    expect(git.bridge.gitUpdatePR).toHaveBeenCalledExactlyOnceWith('task-a0', 'The last pin', 'p1', ['shop', 'site']);
  },
);

test.each([
  ['stop', 'Fix login'],
  ['checkout', 'Before "Fix login"'],
] as const)('an automatic commit that fails is told, and holds up no %s', async (before, message) => {
  vi.spyOn(console, 'error').mockReturnValue();
  git.bridge.gitGetTimerStopBehavior!.mockResolvedValue({ success: true, behavior: 'auto-commit' });
  // The bridge call as a whole succeeds and the repository in it fails. `commitFiles` turns such
  // results into a failure text, and the answer stays true because an automatic commit never looks
  // at it to decide.
  const results = [{ repo: 'shop', success: false, message: 'Git commit error: Tests fail' }];
  git.bridge.gitCommitChanges!.mockResolvedValue({ success: true, results });
  const decided = ask({ before });
  await waitFor(() => expect(decided).toHaveBeenCalledWith(true));
  // No lists are passed: nobody was asked, so there are neither files left out by hand nor secrets
  // chosen.
  expect(git.bridge.gitCommitChanges).toHaveBeenCalledWith(message, 'p1', undefined, undefined);
  expect(toastError).toHaveBeenCalledWith(expect.stringContaining('shop: Git commit error: Tests fail'));
});

test('an automatic commit is told once, also outside of the window; what it only leaves out is not told at each stop', async () => {
  vi.spyOn(document, 'hasFocus').mockReturnValue(false);
  const showNotification = vi.fn();
  // The copy shares its mock functions with `git.bridge`, so answers set there later still count.
  vi.stubGlobal('ipc', { ...git.bridge, showNotification });
  git.bridge.gitGetTimerStopBehavior!.mockResolvedValue({ success: true, behavior: 'auto-commit' });
  const stopWith = async (fileCount: number, project_id = 'p1') => {
    // Zero files means a repository that succeeded without making a commit; only its secrets
    // remain to be told.
    const commit = fileCount > 0 ? { branch: 'main', fileCount } : undefined;
    const results = [{ repo: 'shop', success: true, message: '', commit, secrets: ['.env'] }];
    git.bridge.gitCommitChanges!.mockResolvedValue({ success: true, results });
    await checkAndPrepareStop({ ...TASK, project_id }, {});
  };
  // Six stops give four messages. For `p1`, the first 0 tells what is left out, the second is
  // silent, and both 3s tell of their commits. For `p2`, the 3 names `.env` along with its commit,
  // so the 0 after it has nothing new to tell.
  for (const fileCount of [0, 0, 3, 3]) await stopWith(fileCount);
  for (const fileCount of [3, 0]) await stopWith(fileCount, 'p2');
  const told = ['Left out: .env.', ...Array(3).fill('Committed 3 files to main in shop. Left out: .env.')];
  expect(vi.mocked(toastSuccess).mock.calls).toEqual(told.map((text) => [text]));
  expect(showNotification.mock.calls.map(([, text]) => text)).toEqual(told);
});

test('nothing is committed after a file could not be discarded; the person decides again', async () => {
  git.bridge.gitDiscardFiles!.mockResolvedValue({ success: true, message: '' }); // it says so, but the file is still changed
  const decided = ask();
  await chooseAction('shop', 'a.txt', 'Discard');
  await userEvent.type(screen.getByLabelText('Commit Message'), 'Mend the form');
  await press('Commit Changes');
  expect((await screen.findByRole('alert')).textContent).toContain('Nothing was committed');
  expect(screen.getByText('File still has changes - discard may have failed')).toBeTruthy();
  expect(screen.getByText('Unexpected remaining changes: shop:a.txt')).toBeTruthy();
  expect(git.bridge.gitCommitChanges).not.toHaveBeenCalled();
  expect(decided).not.toHaveBeenCalled();
  // No action is chosen again: after the failed discard, `a.txt` counts as ignored and goes along
  // as left out.
  await press('Commit Changes');
  await waitFor(() => expect(decided).toHaveBeenCalledWith(true));
  expect(git.bridge.gitCommitChanges).toHaveBeenCalledWith(
    'Mend the form',
    'p1',
    [{ repo: 'shop', path: 'a.txt' }],
    [],
  );
});

test('a skip with files to stash shows how that went before it goes on', async () => {
  const decided = ask({ branch: 'task-a1', before: 'stop' });
  await chooseAction('site', 'c.txt', 'Stash');
  await press("Skip (Don't Commit)");
  await button('Continue');
  expect(screen.getByText('Successfully stashed')).toBeTruthy();
  expect(screen.getByText('All operations completed.')).toBeTruthy(); // what the skip leaves is no failure
  expect(screen.getByText('✗ 0 failed')).toBeTruthy();
  expect(screen.queryByRole('button', { name: 'Files of site' })).toBeNull();
  expect(decided).not.toHaveBeenCalled();
  await press('Continue');
  await waitFor(() => expect(decided).toHaveBeenCalledWith(true));
  // A skip still asks for the pull request, because the timer has ended. That happens after the
  // answer, hence the wait.
  await waitFor(() => expect(git.bridge.gitCreatePR).toHaveBeenCalledWith('task-a1', 'Fix login', 'p1'));
  expect(git.bridge.gitCommitChanges).not.toHaveBeenCalled();
});

// Leaving a 'switch' stops what would follow, but the former timer has ended all the same, so its
// pull request is asked for. Before a mere checkout no timer has ended, and there is none.
test.each<[NonNullable<ChangesQuestion['before']>, boolean, number]>([
  ['stop', true, 1],
  ['switch', false, 1],
  ['checkout', false, 0],
])('who leaves the question of a %s: the rest follows: %s; pull requests: %i', async (before, mayGoOn, count) => {
  const decided = ask({ before, branch: `left-${before}` });
  await screen.findByRole('dialog');
  await userEvent.keyboard('{Escape}');
  await waitFor(() => expect(decided).toHaveBeenCalledWith(mayGoOn));
  expect(screen.queryByRole('dialog')).toBeNull();
  // Needed for the row that expects 0: without it, a push still under way would go unnoticed.
  await promisedPushes.whenDone();
  expect(git.bridge.gitCreatePR).toHaveBeenCalledTimes(count);
});

// One failure is an answer that names the repository, the other a rejected call. Both apply once,
// so the second attempt gets the fake's usual answer and leads on.
test.each<[string, () => void, string]>([
  [
    'Stash & Continue',
    () =>
      git.bridge.gitStashChanges!.mockResolvedValueOnce({
        success: false,
        message: '',
        repos: [{ name: 'shop', success: false, message: 'Conflicts' }],
      }),
    'shop: Conflicts',
  ],
  ['Force Checkout', () => git.bridge.gitForceCheckout!.mockRejectedValueOnce(new Error('No answer')), 'No answer'],
])('%s leads on to the checkout only when it worked', async (name, fail, fault) => {
  fail();
  const decided = ask({ before: 'checkout', branch: 'task-a1' });
  const go = async () => {
    await press(name);
    if (name === 'Force Checkout') {
      await userEvent.click(
        within(await screen.findByRole('alertdialog')).getByRole('button', { name: 'Discard changes' }),
      );
    }
  };
  await go();
  expect((await screen.findByRole('alert')).textContent).toBe(fault);
  expect(decided).not.toHaveBeenCalled();
  await go();
  await waitFor(() => expect(decided).toHaveBeenCalledWith(true));
});

test('a new file with secrets is committed only where the person has chosen it', async () => {
  const files = ['.env', 'dev.env', 'a.txt'].map((path) => ({ path, status: '?' }));
  const repos = [{ name: 'shop', hasChanges: true, files }];
  git.bridge.gitCheckUncommittedChanges!.mockResolvedValue({ success: true, repos, unread: [] });
  const decided = ask();
  await chooseAction('shop', 'dev.env', 'Commit');
  await userEvent.type(screen.getByLabelText('Commit Message'), 'Mend the form');
  await press('Commit Changes');
  await waitFor(() => expect(decided).toHaveBeenCalledWith(true));
  // `a.txt` is in neither list: whatever isn't left out is committed, and the second list is just
  // for new files with secrets.
  const [leftOut, chosen] = ['.env', 'dev.env'].map((path) => [{ repo: 'shop', path }]);
  expect(git.bridge.gitCommitChanges).toHaveBeenCalledWith('Mend the form', 'p1', leftOut, chosen);
});

test('a forced checkout names what is lost, and takes nothing else', async () => {
  const changed = (...files: readonly object[]) => {
    const repos = [{ name: 'shop', hasChanges: true, files }];
    git.bridge.gitCheckUncommittedChanges!.mockResolvedValue({ success: true, repos, unread: [] });
  };
  const spared = { path: '.env', status: '?', isSpared: true };
  changed(spared, { path: 'dev.env', status: '?' }, { path: 'a.txt', status: 'M' });
  const decided = ask({ before: 'checkout', branch: 'task-a1' });
  await press('Force Checkout');
  const question = await screen.findByRole('alertdialog', { name: 'Discard the changes in shop?' });
  expect(question.textContent).toContain('They cannot be brought back:\nshop: dev.env\nshop: a.txt');
  await userEvent.click(within(question).getByRole('button', { name: 'Cancel' }));
  // `dev.env` is gone by the second attempt. The call below must follow this reading and not the
  // one behind the cancelled question, or it would name a file that the person was not shown.
  changed(spared, { path: 'a.txt', status: 'M' });
  await press('Force Checkout');
  await userEvent.click(await screen.findByRole('button', { name: 'Discard changes' }));
  await waitFor(() => expect(decided).toHaveBeenCalledWith(true));
  expect(git.bridge.gitForceCheckout).toHaveBeenCalledExactlyOnceWith('task-a1', 'p1', [
    { repo: 'shop', path: 'a.txt' },
  ]);
});

test('two timers are asked about in turn, and a sign-out ends both', async () => {
  // Each call notes its sender before it first waits, so the session has to exist before anybody
  // asks.
  startSession(sampleUserData());
  const first = ask();
  const second = ask();
  await press("Skip (Don't Commit)");
  await waitFor(() => expect(first).toHaveBeenCalledWith(true));
  expect(await screen.findAllByRole('dialog')).toHaveLength(1);
  // Waits in the queue behind the open dialog of `second`. After the sign-out its turn still
  // comes, but it finds the sender gone and resolves to false without a dialog.
  const third = ask();
  act(endSession);
  await waitFor(() => expect(third).toHaveBeenCalledWith(false));
  expect(second).toHaveBeenCalledWith(false);
  expect(screen.queryByRole('dialog')).toBeNull();
});
