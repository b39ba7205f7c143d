/*
 * Runs the stop of a timer and the saving of progress against a faked git bridge and mocked
 * services, and checks what reaches the bridge, the store and the toasts. A test renders the hooks
 * with its timer in the store, calls one of them, answers the question on the screen as a person
 * would, and waits for the effects, because notes and pull requests may follow after the stop has
 * resolved. Git, task and timer are made anew before each test, while the mocked services are
 * shared and have their calls cleared.
 */
import { act, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { beforeEach, expect, test, vi } from 'vitest';
import type { Timer } from '#core/records/timer.ts';
import { updateTask } from '#core/services/tasks.ts';
import { saveTimer, stopTimer } from '#core/services/timers.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { chooseAction, fakeGit } from '#testing/fakeGit.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { sampleTask } from '#testing/samples/task.ts';
import { sampleTimer, savedTimer } from '#testing/samples/timer.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import { checkAndPrepareStop } from '../../git/changes/checkAndPrepareStop.ts';
import { checkoutTaskBranchAfterStart } from '../../git/checkout/checkoutTaskBranchAfterStart.ts';
import { type GitTask, taskBranch } from '../../git/taskBranch/taskBranch.ts';
import { useTimerNote } from '../notes/useTimerNote.ts';
import { saveProgress } from '../saveProgress.ts';
import { useStopAtOnce } from './useStopAtOnce.ts';

// Has no answer of its own: a test that expects the task to be updated gives one. The two timer
// services get theirs before each test.
vi.mock('#core/services/tasks.ts', () => ({ updateTask: vi.fn() }));
vi.mock('#core/services/timers.ts', () => ({ saveTimer: vi.fn(), stopTimer: vi.fn() }));
vi.mock('#ui/toasts/toasts.ts', () => ({ toastError: vi.fn(), toastSuccess: vi.fn() }));

/** Each test has a task of its own: the tests before may still publish what was done on theirs. */
let TASK: GitTask;
let TIMER: Timer;
/**
 * Stands outside the setup so that it counts on: the first test works on task a1, the next on a2,
 * and each row of a table counts as a test.
 */
let tests = 0;

let git: ReturnType<typeof fakeGit>;
beforeEach(() => {
  TASK = { id: `a${++tests}`, title: 'Fix login', project_id: 'p1' };
  // Task id and title repeat those of TASK, so that the branch derived from the timer is the one
  // the tests derive from the task. The note is HTML on purpose: a note that was written to comes
  // back as plain text, an untouched one keeps its tags.
  TIMER = sampleTimer({
    id: 7,
    status: 'running',
    restarted_at: '2026-11-12 08:00:00',
    task_id: TASK.id,
    task_title: TASK.title,
    project_id: 'p1',
    notes: '<p>Planning</p>',
  });
  clearPersonalState();
  // A new fake for each test, so that answers set on its bridge don't reach the next one.
  git = fakeGit();
  git.branch = taskBranch(TASK);
  vi.stubGlobal('ipc', git.bridge);
  // Clears the recorded calls, which the exact counts below rely on, but leaves the new fake's
  // answers in place.
  vi.clearAllMocks();
  // Answers with the timer that was sent, so the stored one shows what the request carried.
  vi.mocked(saveTimer).mockImplementation(async (timer) => ({ success: true, timer: savedTimer(timer) }));
  vi.mocked(stopTimer).mockImplementation(async (timer) => ({
    success: true,
    timer: { ...savedTimer(timer), status: 'paused' },
  }));
});

/**
 * Both functions come from one render and share its store. Each call starts from TIMER as it was
 * set up, whatever an earlier render has saved; `stored` reads the store when it is called, so it
 * sees later changes.
 */
function drawHook() {
  const useBoth = () => ({ save: useTimerNote().save, stop: useStopAtOnce() });
  const { result, store } = renderHookInApp(useBoth, { state: { timers: [TIMER] } });
  return { ...result.current, store, stored: () => store.now().timers[0]! };
}

/** What was asked of the desktop program for this test's task. */
const pullRequests = () => git.bridge.gitCreatePR!.mock.calls.filter(([branch]) => branch === taskBranch(TASK));

/**
 * Waits for the button, so a test can press one before its question has opened. Two matching
 * buttons make it fail.
 */
const button = (name: string | RegExp) => screen.findByRole('button', { name });
const press = async (name: string | RegExp) => userEvent.click(await button(name));

test('a repository that cannot be read holds up no stop, but is told', async () => {
  const unread = [{ name: 'site', message: 'Directory not found: /code/site' }];
  git.bridge.gitCheckUncommittedChanges!.mockResolvedValue({ success: true, repos: [], unread });
  const { save, stop, stored } = drawHook();
  await stop(TIMER);
  expect(stored().status).toBe('paused');
  const told = "Couldn't read what has changed. site: Directory not found: /code/site";
  await waitFor(() => expect(toastError).toHaveBeenCalledExactlyOnceWith(told));
  // Told a second time, since this is another request. That there is nothing to commit isn't said,
  // as an unread repository leaves that open.
  await saveProgress(TIMER, save);
  expect(toastError).toHaveBeenCalledTimes(2);
  expect(toastSuccess).not.toHaveBeenCalled();

  // One repository with changes is enough to open the question, which then tells of the unread one
  // itself.
  const shop = { name: 'shop', hasChanges: true, files: [{ path: 'a.txt', status: 'M' }] };
  git.bridge.gitCheckUncommittedChanges!.mockResolvedValue({ success: true, repos: [shop], unread });
  // Not awaited here: it resolves only once the question below is answered.
  const mayStop = checkAndPrepareStop(TASK, {});
  expect(await screen.findByText(told.replace('site: ', ''))).toBeTruthy();
  await press("Skip (Don't Commit)");
  expect(await mayStop).toBe(true);
});

// Three ways to a stop that asks nothing, so no button is pressed. Each arrangement is a function
// because `git` is replaced before each test and has to be read inside it.
test.each<[string, () => void]>([
  ['nothing was changed', () => (git.files = { shop: [], site: [] })],
  [
    'changes are left',
    () => git.bridge.gitGetTimerStopBehavior!.mockResolvedValue({ success: true, behavior: 'leave-as-is' }),
  ],
  [
    'all is committed by itself',
    () => git.bridge.gitGetTimerStopBehavior!.mockResolvedValue({ success: true, behavior: 'auto-commit' }),
  ],
])('after a stop the pull request is asked for once, and stands on the task, when %s', async (_, arrange) => {
  arrange();
  // The first address leads to a form for a new pull request, the second to one that exists. The
  // task must get the second, though it comes later in the list.
  const found = [
    'https://bitbucket.org/tallow/api/pull-requests/new?source=a',
    'https://github.com/tallow/shop/pull/4',
  ];
  git.bridge.gitCreatePR!.mockResolvedValue({
    success: true,
    results: found.map((prUrl) => ({ success: true, prUrl })),
  });
  const pr = found[1]!;
  vi.mocked(updateTask).mockResolvedValue({ success: true, task: sampleTask({ id: TASK.id, pr }) });
  const { stop, store } = drawHook();
  act(() => store.setItem('tasks', [sampleTask({ ...TASK, title: 'Fix login' })]));
  await stop(TIMER);
  await waitFor(() => expect(store.now().tasks[0]!.pr).toBe(pr));
  expect(pullRequests()).toHaveLength(1);
  // Filtered by task, since an earlier test may still be publishing. The update names the pull
  // request alone and so leaves the task's other fields as they are.
  expect(vi.mocked(updateTask).mock.calls.filter(([{ id }]) => id === TASK.id)).toEqual([[{ id: TASK.id, pr }]]);
});

// From its row the timer checks out the branch by itself. The drawer does nothing of the kind, so
// there the branch has to come back without help.
test.each<[string, () => unknown]>([
  ['its row', () => checkoutTaskBranchAfterStart(taskBranch(TASK), TASK)],
  ['the drawer', () => undefined],
])(
  'a timer that goes on from %s right after its stop has its branch, though the stop removes the empty one',
  async (_, goOn) => {
    git.files = { shop: [], site: [] };
    // Stands for the branch that is checked out: the checkout, the request for a pull request and
    // the reading of branches all share it.
    let current = taskBranch(TASK);
    const moveTo = async (branch: string) => {
      current = branch;
      return { success: true, results: [] };
    };
    const gitGetCurrentBranches = async () => ({ success: true, branches: { shop: current } });
    vi.stubGlobal('ipc', { ...git.bridge, gitCheckoutBranch: moveTo, gitGetCurrentBranches });
    // Asking for a pull request on an empty branch moves the repository to "develop" here. The
    // stubbed bridge holds the same mock function, so this still takes effect after the copy
    // above.
    git.bridge.gitCreatePR!.mockImplementation(() => moveTo('develop'));
    const { stop, store } = drawHook();
    await stop(TIMER);
    act(() => store.updateItem('timers', { id: 7, status: 'running', restarted_at: '2026-11-12 09:00:00' }));
    await goOn();
    // Has to come before the next wait: until the request has moved the repository away, the
    // branch is still the task's and that check would pass too early.
    await waitFor(() => expect(pullRequests()).toHaveLength(1));
    await waitFor(() => expect(current).toBe(taskBranch(TASK)));
  },
);

test('files are discarded and left out before the rest is committed, and the message goes to the notes', async () => {
  const { stop, stored } = drawHook();
  await stop(TIMER);
  expect(await button('Commit Changes')).toHaveProperty('disabled', true);
  await chooseAction('shop', 'a.txt', 'Discard');
  await chooseAction('shop', 'b.txt', 'Ignore');
  // Control and Enter send the message from within the field, without the button.
  await userEvent.type(screen.getByLabelText('Commit Message'), 'Mend the form{Control>}{Enter}{/Control}');
  await waitFor(() => expect(stored().notes).toBe('Planning\nMend the form'));
  expect(git.bridge.gitDiscardFiles).toHaveBeenCalledExactlyOnceWith('shop', ['a.txt'], 'p1');
  // The third argument lists what to leave out of the commit. The discarded file is in neither
  // list.
  expect(git.bridge.gitCommitChanges).toHaveBeenCalledExactlyOnceWith(
    'Mend the form',
    'p1',
    [{ repo: 'shop', path: 'b.txt' }],
    [],
  );
  await waitFor(() =>
    expect(git.bridge.gitUpdatePR).toHaveBeenCalledWith(taskBranch(TASK), 'Mend the form', 'p1', ['shop', 'site']),
  );
  expect(pullRequests()).toEqual([[taskBranch(TASK), 'Fix login', 'p1']]);
});

test("a commit's message is kept until the server has it, and goes to the notes once", async () => {
  // Only the first save fails; later ones get the answer from the setup.
  vi.mocked(saveTimer).mockResolvedValueOnce({ success: false, message: 'No answer' });
  await drawHook().stop(TIMER);
  await userEvent.type(await screen.findByLabelText('Commit Message'), 'Mend the form');
  await press('Commit Changes');
  await waitFor(() => expect(saveTimer).toHaveBeenCalledOnce());

  // The new store has the old note again, so the message can come only from what was kept on this
  // machine.
  const { stop, stored } = drawHook(); // as after a reload
  await stop(TIMER);
  expect(stored().notes).toBe('Planning\nMend the form');
});

test('a commit that git made while its page was left is noted by the next stop', async () => {
  // Never settles, like a commit whose page is left before git answers.
  git.bridge.gitCommitChanges!.mockImplementation(() => new Promise(() => {}));
  const unanswered = checkAndPrepareStop(TASK, {});
  await userEvent.type(await screen.findByLabelText('Commit Message'), 'Mend the form');
  await press('Commit Changes');
  // Copied before the state is cleared, which also ends the open question with "false".
  const left = [...unsentTexts.now()];
  act(clearPersonalState);
  expect(await unanswered).toBe(false);

  // Git did finish the commit, so the next stop finds no changes and asks nothing.
  git.files = { shop: [], site: [] };
  for (const [place, text] of left) unsentTexts.keep(place, text); // as the next page reads them
  const { stop, stored } = drawHook();
  await stop(TIMER);
  await waitFor(() => expect(stored().notes).toBe('Planning\nMend the form'));
  // Once noted, the message is no longer kept, or another stop would add it again.
  await waitFor(() => expect(unsentTexts.now().size).toBe(0));
});

test.each([
  [true, 'Planning\nMend the form'],
  [false, '<p>Planning</p>'],
])(
  'a failed commit is told; the notes get the message only if another repository has it (%s)',
  async (hasOther, notes) => {
    const failed = { repo: 'shop', success: false, message: 'Git commit error: Tests fail' };
    // Success alone doesn't mean a commit: without changes there is no `commit`, and then no
    // repository has the message.
    const other = {
      repo: 'site',
      success: true,
      message: hasOther ? 'Committed changes: "WIP: Mend"' : 'No changes to commit',
      commit: hasOther ? { branch: git.branch, fileCount: 1 } : undefined,
    };
    git.bridge.gitCommitChanges!.mockResolvedValue({ success: true, results: [failed, other] });
    const { stop, stored } = drawHook();
    await stop(TIMER);
    await userEvent.type(await screen.findByLabelText('Commit Message'), 'Mend the form');
    await press('Commit Changes');
    expect((await screen.findByRole('alert')).textContent).toBe('shop: Git commit error: Tests fail');
    expect(screen.getByLabelText('Commit Message')).toHaveProperty('value', 'Mend the form');
    // Skipping gives up on "shop" only. What "site" has committed is still noted and published,
    // with "site" as the only repository.
    await press("Skip (Don't Commit)");
    await waitFor(() => expect(stored().notes).toBe(notes));
    if (!hasOther) return;
    const published = [expect.any(String), 'Mend the form', 'p1', ['site']];
    await waitFor(() => expect(git.bridge.gitUpdatePR).toHaveBeenCalledWith(...published));
  },
);

test('two clicks stop a timer once, and whoever has gone elsewhere by then is told of the question', async () => {
  // The window counts as left, so the question is also told by a notification.
  vi.spyOn(document, 'hasFocus').mockReturnValue(false);
  const showNotification = vi.fn();
  vi.stubGlobal('ipc', { ...git.bridge, showNotification });
  const { stop } = drawHook();
  // The second click comes while the first stop is under way; both promises have to resolve.
  const stops = [stop(TIMER), stop(TIMER)];
  await press("Skip (Don't Commit)");
  await Promise.all(stops);
  expect(stopTimer).toHaveBeenCalledOnce();
  expect(showNotification).toHaveBeenCalledExactlyOnceWith('Commit Changes?', expect.any(String), {});
});

test('progress is saved while the timer runs on; without changes, that is said', async () => {
  const { save } = drawHook();
  const saved = saveProgress(TIMER, save);
  // Escape on a written message asks first whether to drop it; "Keep editing" leads back to the
  // text.
  await userEvent.type(await screen.findByLabelText('Commit Message'), 'Half of it{Escape}');
  await press('Keep editing');
  await press('Commit Changes');
  await saved;
  // The whole timer is sent, still running, with only its note changed.
  expect(saveTimer).toHaveBeenCalledExactlyOnceWith({ ...TIMER, notes: 'Planning\nHalf of it' });
  const published = [taskBranch(TASK), 'Half of it', 'p1', ['shop', 'site']];
  await waitFor(() => expect(git.bridge.gitUpdatePR).toHaveBeenCalledWith(...published));
  // Progress updates pull requests but asks for no new one; that is left to the stop.
  expect(pullRequests()).toEqual([]);
  await saveProgress(TIMER, save);
  expect(toastSuccess).toHaveBeenCalledWith('There is nothing to commit.');
});
