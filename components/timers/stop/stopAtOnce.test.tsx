/*
 * Follows a stop from the click to its end: the request goes out first, the question about changed
 * files comes only once the timer has stopped, and the pull request follows the answer. Each test
 * renders the hook with a timer that has run for half an hour, in a window without focus, so that
 * it shows whether the person is called by a notification, by the window coming forward, or not at
 * all. Later tests make the server fail, to tell a stop that is sent again from one that is given
 * up.
 */
import { act, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { noteTrayCommand } from '#core/desktop/callToQuestion.ts';
import { now } from '#core/lib/time.ts';
import { saveTimer, stopTimer } from '#core/services/timers.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import { fakeGit } from '#testing/fakeGit.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { sampleTask } from '#testing/samples/task.ts';
import { sampleTimer, savedTimer } from '#testing/samples/timer.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import { taskBranch } from '../../git/taskBranch/taskBranch.ts';
import { pendingStops } from './pendingStops.ts';
import { useStopAtOnce } from './useStopAtOnce.ts';

vi.mock('#core/services/timers.ts', () => ({ saveTimer: vi.fn(), stopTimer: vi.fn() }));
vi.mock('#ui/toasts/toasts.ts', () => ({ toastError: vi.fn(), toastSuccess: vi.fn() }));

let git: ReturnType<typeof fakeGit>;
/**
 * Shared by the tests, so the setup has to clear its calls before each one.
 */
const send = vi.fn();
const showNotification = vi.fn();
beforeEach(() => {
  clearPersonalState();
  vi.clearAllMocks();
  git = fakeGit();
  vi.stubGlobal('ipc', { ...git.bridge, send, showNotification });
  vi.spyOn(document, 'hasFocus').mockReturnValue(false);
  vi.mocked(saveTimer).mockImplementation(async (timer) => ({ success: true, timer: savedTimer(timer) }));
  vi.mocked(stopTimer).mockImplementation(async (timer) => ({
    success: true,
    timer: { ...savedTimer(timer), status: 'paused' },
  }));
});
// Also runs after a failed test; otherwise the next one would wait on a clock that stands still.
afterEach(() => void vi.useRealTimers());

/** A timer that runs for half an hour. */
function start() {
  // Nothing from earlier runs and a start 30 minutes ago make about 1800 seconds at the click.
  const timer = sampleTimer({
    id: 7,
    status: 'running',
    duration: 0,
    restarted_at: now().subtract(30, 'minutes').toISOString(),
    task_id: 'a1',
    task_title: 'Pins',
    project_id: 'p1',
    notes: 'Planning',
  });
  const { result, store } = renderHookInApp(useStopAtOnce, { state: { timers: [timer] } });
  const stored = () => store.now().timers[0]!;
  return { stopAtOnce: result.current, timer, stored, store };
}

const press = async (name: string | RegExp) => userEvent.click(await screen.findByRole('button', { name }));
const AFTER_STOP = 'The timer has stopped. Would you like to commit your uncommitted changes?';

test('a timer stops before anything is asked; the answer changes its note alone', async () => {
  const { stopAtOnce, timer, stored, store } = start();
  // After a command from the tray, the question brings the window forward and no notification is
  // shown.
  noteTrayCommand();
  await act(() => Promise.all([stopAtOnce(timer), stopAtOnce(timer)]));
  expect(stored().status).toBe('paused');
  expect(await screen.findByText(AFTER_STOP)).toBeTruthy();
  expect(send.mock.calls).toEqual([['show-window', null]]);
  expect(showNotification).not.toHaveBeenCalled();

  // Changes the note while the question is open. The message has to be added to the note as it is
  // now; added to the one from the click, it would wipe out this line.
  act(() => store.updateItem('timers', { id: 7, notes: 'Planning\nKim was here' })); // in another window
  await userEvent.type(screen.getByLabelText('Commit Message'), 'Mend the map');
  await press('Commit Changes');
  await waitFor(() => expect(stored().notes).toBe('Planning\nKim was here\nMend the map'));
  // The late save carries the status after the stop, not the running one of the timer that was
  // clicked.
  expect(vi.mocked(saveTimer).mock.lastCall![0]).toMatchObject({ status: 'paused' });
  expect(stopTimer).toHaveBeenCalledOnce();
});

test('nothing comes forward where nothing is asked, and a closed question still leads to the pull request', async () => {
  const { stopAtOnce, timer, stored, store } = start();
  const { files } = git;
  git.files = { shop: [], site: [] };
  noteTrayCommand();
  await act(() => stopAtOnce(timer));
  // Waits until the work after the stop has got this far, so that the next line doesn't pass
  // merely by being early.
  await waitFor(() => expect(git.bridge.gitCreatePR).toHaveBeenCalledOnce());
  expect(send).not.toHaveBeenCalled();

  git.files = files;
  act(() => store.setItem('timers', [timer])); // it was started again
  await act(() => stopAtOnce(timer));
  await screen.findByText(AFTER_STOP);
  // With no message written, Escape closes the question at once. That counts as an answer without
  // a commit, so the second stop asks for its pull request too.
  await userEvent.keyboard('{Escape}');
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  await waitFor(() => expect(git.bridge.gitCreatePR).toHaveBeenCalledTimes(2));
  expect(git.bridge.gitCreatePR).toHaveBeenCalledWith(taskBranch({ id: 'a1', title: 'Pins' }), 'Pins', 'p1');
  expect(stored().status).toBe('paused');
});

test('the files are those of the project that was worked in, and named by their task while another timer runs', async () => {
  const { stopAtOnce, timer, store } = start();
  // The task has moved to p2 since, but the timer was on p1: files and pull request go by the
  // timer.
  const moved = sampleTask({ id: 'a1', title: 'Pins', project_id: 'p2' });
  act(() => store.setItem('tasks', [moved]));
  // With timer 8 running, "The timer has stopped" would be unclear, so the question names the task
  // instead.
  act(() =>
    store.setItem('timers', [timer, sampleTimer({ id: 8, status: 'running', task_id: 'a2', project_id: 'p3' })]),
  );
  await act(() => stopAtOnce(timer));
  await screen.findByText(/You have uncommitted changes from "Pins". Would you like to commit them\?$/);
  await press("Skip (Don't Commit)");
  await waitFor(() => expect(git.bridge.gitCreatePR).toHaveBeenCalledExactlyOnceWith(expect.any(String), 'Pins', 'p1'));
});

test('a stop without an answer is told, and sent until it has one', async () => {
  // Only the timeouts are faked. The date runs on, as the seconds on the timer are counted from
  // it.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const { stopAtOnce, timer, stored } = start();
  git.files = { shop: [], site: [] };
  const unrenewed = { success: false, status: 401 } as const; // the connection was lost before the session was renewed
  // Neither failure is final: the first has no answer, the second is a 401 that may pass once the
  // session is renewed. The third request gets the answer from the setup.
  vi.mocked(stopTimer).mockResolvedValueOnce({ success: false }).mockResolvedValueOnce(unrenewed);
  const stopped = stopAtOnce(timer);
  await act(() => vi.advanceTimersByTimeAsync(5000));
  const told = "The server doesn't answer. As soon as it does, the timer stops with the time of your click.";
  expect(showNotification).toHaveBeenCalledExactlyOnceWith('Your timer on “Pins” still runs.', told, {});
  expect(pendingStops.of(timer)).toBeDefined(); // the next page would send it
  // Long enough for both repeats. The person isn't notified again meanwhile.
  await act(() => vi.advanceTimersByTimeAsync(20_000));
  await stopped;
  // The stored duration is that of the first request, so the time spent waiting for the server
  // isn't added.
  expect(stored()).toMatchObject({ status: 'paused', duration: vi.mocked(stopTimer).mock.calls[0]![0].duration });
  expect(showNotification).toHaveBeenCalledOnce();
  expect(pendingStops.of(timer)).toBeUndefined();
  // The signal handed over with the message takes it back once the timer has stopped.
  expect(vi.mocked(toastError).mock.lastCall![1]!.signal!.aborted).toBe(true); // it says "still runs"
});

test('a refused stop is told, and asks nothing', async () => {
  const { stopAtOnce, timer, stored } = start();
  // A 403 is an answer, so the stop isn't repeated, and its message comes without a signal to
  // withdraw it.
  vi.mocked(stopTimer).mockResolvedValue({ success: false, status: 403, message: 'Access denied.' });
  await act(() => stopAtOnce(timer));
  expect(toastError).toHaveBeenCalledWith('Your timer on “Pins” still runs. Access denied.', {});
  expect(showNotification).toHaveBeenCalledExactlyOnceWith(expect.any(String), 'Access denied.', {});
  expect(stored().status).toBe('running');
  // The timer still runs, so its changes aren't even looked up.
  expect(git.bridge.gitCheckUncommittedChanges).not.toHaveBeenCalled();
});
