/*
 * Checks what a press on a task's timer button sends, what the store holds afterwards and how the
 * git branch follows. The requests for tasks and timers are mocked, while the button works on a
 * real store. The first tests cover the choice between start, restart and stop; the later ones add
 * a fake git bridge and useBranchOfWork, and go through the dialogs about uncommitted files. State
 * at module level outlives a test, so clearPersonalState runs before each one.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { now } from '#core/lib/time.ts';
import type { Task } from '#core/records/task.ts';
import type { Timer } from '#core/records/timer.ts';
import { updateTask } from '#core/services/tasks.ts';
import { getTimers, restartTimer, startProjectTimer, stopTimer } from '#core/services/timers.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { fakeGit } from '#testing/fakeGit.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { invoiceNumber } from '#testing/samples/invoice.ts';
import { ME } from '#testing/samples/person.ts';
import { sampleTask } from '#testing/samples/task.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { setTaskBranch } from '../../git/taskBranch/taskBranch.ts';
import { TaskTimerButton } from './TaskTimerButton.tsx';
import { useBranchOfWork } from './useBranchOfWork.ts';

vi.mock('#core/services/tasks.ts', () => ({ updateTask: vi.fn() }));
vi.mock('#core/services/timers.ts', () => ({
  getTimers: vi.fn(),
  restartTimer: vi.fn(),
  saveTimer: vi.fn(async () => ({ success: false })),
  startProjectTimer: vi.fn(),
  stopTimer: vi.fn(),
}));
const requests = { restart: vi.mocked(restartTimer), start: vi.mocked(startProjectTimer), stop: vi.mocked(stopTimer) };
// Unless a test sets another answer, all three requests are refused. The reset also drops the
// calls counted so far, which would otherwise add to those of the next test.
beforeEach(() => {
  clearPersonalState();
  for (const request of Object.values(requests)) request.mockReset().mockResolvedValue({ success: false, status: 409 });
});

/**
 * The day is that of the test run, so a timer counts for today unless a test overrides
 * `report_at`.
 */
const timer = (id: number, fields: Partial<Timer> = {}) =>
  sampleTimer({ id, task_id: 'a1', project_id: 'b1', report_at: now().toISOString(), ...fields });

/**
 * Clicks twice without a pause and returns the store once the button is no longer busy. So each
 * test that uses it also proves that a hasty second click sends nothing more.
 */
async function press(timers: readonly Timer[], tasks: readonly Task[] = []) {
  const task = sampleTask({ project_id: 'b1' });
  const { store } = renderInApp(<TaskTimerButton task={task} />, {
    state: { timers, tasks, isTimersInitialLoading: false },
  });
  const button = screen.getByRole('button');
  fireEvent.click(button);
  fireEvent.click(button); // before the page has drawn what the first one did
  await waitFor(() => expect(button.getAttribute('aria-busy')).toBe('false'));
  return store;
}

/**
 * A moment on an earlier day. It also serves where a field merely has to be set, as `reviewed_at`
 * does.
 */
const PAST = '2020-01-01 10:00:00';
const ON_A1 = { project_id: 'b1', task_id: 'a1' };

// A row holds its name, the one request expected, what the first argument must contain, and the
// timers known beforehand. In most rows with 'start', timer 7 is there but findResumable turns it
// down. With the invoiced 7 and the paused 8, the search passes over 7 and goes on with 8.
test.each<[string, keyof typeof requests, object, readonly Timer[]]>([
  ['no timer yet', 'start', ON_A1, []],
  ['one paused today', 'restart', { id: 7 }, [timer(7)]],
  ['one that has run since yesterday', 'stop', { id: 7 }, [timer(7, { status: 'running', report_at: PAST })]],
  ['one of an earlier day', 'start', ON_A1, [timer(7, { report_at: PAST })]],
  ['a reviewed one', 'start', ON_A1, [timer(7, { reviewed_at: PAST })]],
  ['a paid one', 'start', ON_A1, [timer(7, { is_paid: true })]],
  ['one whose time to bill is set', 'start', ON_A1, [timer(7, { invoice_duration: 60 })]],
  ['one from before the task moved', 'start', ON_A1, [timer(7, { project_id: 'b2' })]],
  ['an invoiced and a paused one', 'restart', { id: 8 }, [timer(7, { invoice_id: invoiceNumber('1001') }), timer(8)]],
  [
    "a colleague's and another task's",
    'start',
    ON_A1,
    [timer(7, { company_user_id: 2 }), timer(8, { task_id: 'a2', status: 'running' })],
  ],
])('with %s a press sends: %s', async (_, request, sent, timers) => {
  const store = await press(timers);
  // The list must have exactly one entry, so a request repeated by the second click fails here;
  // the next line rules out a request of another kind.
  expect(requests[request].mock.calls.map(([first]) => first)).toEqual([expect.objectContaining(sent)]);
  expect(Object.values(requests).filter(({ mock }) => mock.calls.length > 0)).toHaveLength(1);
  expect(store.now().timers).toEqual(timers); // the server refused
});

test('on a page that has no timers yet, a press starts none beside the one that runs', async () => {
  const running = timer(7, { status: 'running' });
  vi.mocked(getTimers).mockResolvedValue({ success: true, timers: [running], other_timers: [] });
  // No timers are handed over, so the press has to wait for loadTimers, which brings timer 7
  // already running. The button had offered a start, and since that wish is fulfilled, the press
  // ends without a request.
  renderInApp(<TaskTimerButton task={sampleTask({ project_id: 'b1' })} />);
  fireEvent.click(screen.getByRole('button', { name: /^Start timer/ }));
  await waitFor(() =>
    expect(screen.getByRole('button', { name: /^Stop timer/ }).getAttribute('aria-busy')).toBe('false'),
  );
  for (const request of Object.values(requests)) expect(request).not.toHaveBeenCalled();
});

// The columns are the task's status in the answer, how often the task is updated, and the tasks in
// the store. The second row differs from the first only in that the store knows the task.
test.each([
  ['open', 1, []],
  ['open', 1, [sampleTask()]],
  ['reviewed', 0, []],
])('a start shows at once what it stopped; a task that is %s is begun %i times', async (task_status, times, loaded) => {
  const other = timer(3, { task_id: 'a2', status: 'running' });
  const started = timer(9, { status: 'running', task_status });
  requests.start.mockResolvedValue({ success: true, timer: started, timers: [{ ...other, status: 'paused' }] });
  const change = { status: 'in-progress', changed_status_by: ME, changed_status_at: PAST };
  vi.mocked(updateTask)
    .mockReset()
    .mockResolvedValue({ success: true, task: sampleTask(change) });

  const store = await press([other], loaded);
  // Timer 9 goes to the front, and timer 3 takes its new status from the `timers` of the same
  // answer.
  expect(store.now().timers.map(({ id, status }) => [id, status])).toEqual([
    [9, 'running'],
    [3, 'paused'],
  ]);
  const button = screen.getByRole('button', { name: /^Stop timer/ });
  // Browsers count quick successive clicks in `detail`, so 2 stands for the second click of a
  // double click.
  fireEvent.click(button, { detail: 2 });
  expect(button.getAttribute('aria-busy')).toBe('false'); // a double click does not stop it again
  expect(vi.mocked(updateTask).mock.calls).toEqual(Array(times).fill([{ id: 'a1', status: 'in-progress' }]));
  // A loaded task takes on all three changed fields; where none is loaded, the list has to stay
  // empty.
  await waitFor(() => expect(store.now().tasks).toEqual(loaded.map((task) => ({ ...task, ...change }))));
});

test('the next timer runs at once; the branch changes when the files of the task before are dealt with, or stays', async () => {
  const git = fakeGit();
  // The timers whose files are still to be dealt with. beginWork keeps one before the answer
  // arrives, so that a page opened next can take over; `forNextPage` records what such a page
  // would find at each request.
  const waiting = () => [...unsentTexts.now().keys()].filter((place) => place.startsWith('ended timer'));
  const forNextPage: string[][] = [];
  const gitCheckoutBranch = vi.fn(async () => {
    forNextPage.push(waiting());
    return { success: true, results: [] };
  });
  vi.stubGlobal('ipc', { ...git.bridge, gitCheckoutBranch });
  setTaskBranch('a1', 'map');
  const other = timer(3, { task_id: 'a2', task_title: 'Fix login', status: 'running' });
  const started = timer(9, { status: 'running', restarted_at: PAST });
  requests.start.mockImplementation(async () => {
    forNextPage.push(waiting());
    return { success: true, timer: started, timers: [{ ...other, status: 'paused' }] };
  });
  // The button only starts the timer and passes the change on, so the page also needs
  // useBranchOfWork for the repositories to follow.
  const Page = () => {
    useBranchOfWork();
    return <TaskTimerButton task={sampleTask({ project_id: 'b1' })} />;
  };
  const { user, store } = renderInApp(<Page />, { state: { timers: [other], isTimersInitialLoading: false } });
  // The Stop button has to appear while the question is still unanswered: files never hold up the
  // timer.
  const go = async () => {
    await user.click(screen.getByRole('button', { name: /^Start timer/ }));
    await screen.findByRole('button', { name: /^Stop timer/ });
    return screen.findByRole('dialog', { name: 'Commit Changes from Previous Task?' });
  };

  const question = await go();
  expect(question.textContent).toContain('You have uncommitted changes from "Fix login".');
  await user.click(screen.getByRole('button', { name: 'Cancel Checkout' }));
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  expect(gitCheckoutBranch).not.toHaveBeenCalled();

  // Timer 3 runs again and 9 is gone, so the button offers a start once more and the second round
  // begins like the first.
  act(() => store.setItem('timers', [other]));
  await go();
  await user.type(await screen.findByLabelText('Commit Message'), 'Mend the form');
  await user.click(screen.getByRole('button', { name: 'Commit & Continue' }));
  await waitFor(() => expect(gitCheckoutBranch).toHaveBeenCalledExactlyOnceWith('map', 'b1', expect.anything()));
  // Timer 3 is kept at both starts. By the checkout it has been dealt with and 9 is kept in its
  // place; in the end nothing is left.
  expect(forNextPage).toEqual([['ended timer 3'], ['ended timer 3'], ['ended timer 9']]);
  await waitFor(() => expect(waiting()).toEqual([]));
  expect(git.bridge.gitCommitChanges).toHaveBeenCalledWith('Mend the form', 'b1', [], []);
  // The pull request belongs to a2, the task that was left, and not to a1, which has just begun.
  await waitFor(() => expect(git.bridge.gitCreatePR).toHaveBeenCalledWith('task-a2-fix-login', 'Fix login', 'b1'));
});

test('whoever goes on to another task while the files are asked about stays off the branch of the one between', async () => {
  const gitCheckoutBranch = vi.fn(async () => ({ success: true, results: [] }));
  vi.stubGlobal('ipc', { ...fakeGit().bridge, gitCheckoutBranch });
  setTaskBranch('a1', 'map');
  const started = timer(9, { status: 'running', restarted_at: PAST });
  requests.start.mockResolvedValue({ success: true, timer: started });
  const Page = () => {
    useBranchOfWork();
    return <TaskTimerButton task={sampleTask({ project_id: 'b1' })} />;
  };
  const { user, store } = renderInApp(<Page />, { state: { isTimersInitialLoading: false } });
  await user.click(screen.getByRole('button', { name: /^Start timer/ }));
  await screen.findByRole('dialog', { name: 'Uncommitted Changes Detected' });
  // While the dialog is open, a timer on a3 takes over and 9 is paused, so the branch of a1 is no
  // longer wanted when the answer comes.
  act(() =>
    store.setItem('timers', [timer(10, { task_id: 'a3', status: 'running' }), { ...started, status: 'paused' }]),
  );
  await user.type(await screen.findByLabelText('Commit Message'), 'Mend the form');
  await user.click(screen.getByRole('button', { name: 'Commit & Continue' }));
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  // Lets promise callbacks that are already due run first; otherwise a late checkout could slip
  // past the next line.
  await act(async () => {});
  expect(gitCheckoutBranch).not.toHaveBeenCalled();
});

test('what was changed for a timer that was stopped elsewhere is published on the way to the next branch', async () => {
  const git = fakeGit();
  git.bridge.gitGetTimerStopBehavior!.mockResolvedValue({ success: true, behavior: 'auto-commit' });
  // Records the branch as a real checkout would change it, so that `start` can wait for it.
  const gitCheckoutBranch = async (branch: string) => {
    git.branch = branch;
    return { success: true, results: [] };
  };
  vi.stubGlobal('ipc', { ...git.bridge, gitCheckoutBranch });
  const tasks = ['map', 'form'].map((title) => sampleTask({ id: title, title, project_id: 'b1' }));
  for (const { id } of tasks) setTaskBranch(id, id);
  // Raised before use: 'map' gets timer 9 and 'form' gets 10.
  let id = 8;
  requests.start.mockImplementation(async ({ task_id }) => ({
    success: true,
    timer: timer(++id, { task_id: task_id!, status: 'running', restarted_at: PAST }),
  }));
  const Page = () => {
    useBranchOfWork();
    return tasks.map((task) => <TaskTimerButton key={task.id} task={task} />);
  };
  const { user, store } = renderInApp(<Page />, { state: { tasks, isTimersInitialLoading: false } });
  // Also waits until no ended timer is kept, so that one change of branch is finished before the
  // next begins.
  const start = async (branch: string) => {
    await user.click(screen.getByRole('button', { name: `Start timer: ${branch}` }));
    await waitFor(() => expect(git.branch).toBe(branch));
    await waitFor(() => expect(unsentTexts.now().size).toBe(0));
  };
  await start('map');
  git.files = { shop: ['pins.txt'], site: [] };
  // Paused in the store alone, without a press on Stop. At the next start ownRunningTimer
  // therefore finds no timer that ran before, and yet the files of 'map' must be published.
  act(() => store.updateItem('timers', { id: 9, status: 'paused' }));
  await start('form');
  await waitFor(() => expect(git.bridge.gitCreatePR).toHaveBeenCalledWith('map', 'map', 'b1'));
});
