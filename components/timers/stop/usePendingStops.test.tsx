/*
 * Plays the next page: each test puts records of unfinished work into unsentTexts, mounts
 * usePendingStops and watches what it does with them. Services and the git bridge are fakes, while
 * the store and the hooks between them are real. A record has to be gone once its work is settled,
 * and has to stay while an answer or a connection is lacking, so most tests end by waiting until
 * no record is left.
 */
import { act, screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { Timer } from '#core/records/timer.ts';
import { updateTask } from '#core/services/tasks.ts';
import { getTimer, getTimerHistory, saveTimer, stopTimer } from '#core/services/timers.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { fakeGit } from '#testing/fakeGit.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { sampleTimer, savedTimer } from '#testing/samples/timer.ts';
import { setTaskBranch } from '../../git/taskBranch/taskBranch.ts';
import { usePendingStops } from './usePendingStops.ts';

vi.mock('#core/services/tasks.ts', () => ({ updateTask: vi.fn(async () => ({ success: false })) }));
vi.mock('#core/services/timers.ts', () => ({
  getTimer: vi.fn(),
  getTimerHistory: vi.fn(),
  saveTimer: vi.fn(),
  stopTimer: vi.fn(),
}));

const HOUR = 3600;
const START = '2026-11-12 09:00:00';
const run: Timer = sampleTimer({
  id: 7,
  status: 'running',
  duration: HOUR,
  restarted_at: START,
  task_id: 'a1',
  task_title: 'Pins',
  project_id: 'p1',
  notes: 'Planning',
});

let git: ReturnType<typeof fakeGit>;
beforeEach(() => {
  // State at module level outlives a test, such as the map of stops under way in useStopAtOnce,
  // where a leftover entry for timer 7 would swallow the next stop.
  clearPersonalState();
  // The counts of calls start from zero for each test, which toHaveBeenCalledOnce and its like
  // rely on.
  vi.clearAllMocks();
  git = fakeGit();
  vi.stubGlobal('ipc', git.bridge);
  vi.mocked(saveTimer).mockImplementation(async (timer) => ({ success: true, timer: savedTimer(timer) }));
  // Answers with the duration it was sent, so the store shows what the hooks worked out.
  vi.mocked(stopTimer).mockImplementation(async (timer) => ({
    success: true,
    timer: { ...savedTimer(timer), status: 'paused' },
  }));
});

/** Opens a page on a machine where an earlier one has left something. */
function openPage(left: Readonly<Record<string, unknown>>, timers: readonly Timer[]) {
  for (const [place, value] of Object.entries(left)) {
    // The records must be there before the hook mounts, since it looks for them in its first
    // effect.
    unsentTexts.keep(place, { text: '', data: { record: JSON.stringify({ value }) } });
  }
  // The timers count as loaded from the start. While they load, the hook would leave the records
  // alone.
  const { store, user } = renderHookInApp(usePendingStops, { state: { timers, isTimersInitialLoading: false } });
  // Reads the store anew at each call, so that waitFor can poll it.
  return { user, stored: () => store.now().timers[0] };
}

/**
 * Compares the keys and not their number, so a failure names the record that stayed.
 */
const isNothingLeft = () => expect([...unsentTexts.now().keys()]).toEqual([]);

test('a stop of an earlier version, which waited for an answer, ends with the time of its click; then it asks', async () => {
  // There is no `before` here, so useSendStop takes the timer's own duration for it: 1.5 h + 1 h −
  // 1 h = 1.5 h, which is more than the least it would send, 1 h and a second.
  const stop = { seconds: 1.5 * HOUR, isOnBranch: true };
  const { user, stored } = openPage({ 'stop 7': { stop, start: Date.parse(`${START}Z`) } }, [run]);
  await screen.findByText(/^The timer has stopped\./);
  expect(stored()).toMatchObject({ status: 'paused', duration: 1.5 * HOUR });
  await user.click(screen.getByRole('button', { name: "Skip (Don't Commit)" }));
  // Skipping the commit doesn't skip the push: the branch still goes out, once.
  await waitFor(() => expect(git.bridge.gitCreatePR).toHaveBeenCalledOnce());
  await waitFor(isNothingLeft);
});

test('a stop that waited leaves what was corrected on its timer meanwhile', async () => {
  // Without changed files no question about a commit comes up, and the test is about the time
  // alone.
  git.files = { shop: [], site: [] };
  // The click saw 1.5 h, 1 h of it from before the run. That hour has become 3 h since, so the
  // stop is sent with 1.5 + 3 − 1 = 3.5 h.
  const stop = { seconds: 1.5 * HOUR, before: HOUR };
  const corrected = { ...run, duration: 3 * HOUR };
  const ended = { ...corrected, status: 'paused', duration: 3.5 * HOUR };
  vi.mocked(getTimer).mockResolvedValue({ success: true, ...ended });
  // The index serves as the id, which puts the running entry before the paused one. timeAfterClick
  // then finds 3.5 − 1.5 − (3 − 1) = 0 h after the click.
  const history = [corrected, ended].map(({ status, duration }, id) => {
    return { id, status, duration, notes: null, updated_at: '2026-11-12 09:30:00' };
  });
  vi.mocked(getTimerHistory).mockResolvedValue({ success: true, history });
  const { stored } = openPage({ 'stop 7': { stop, start: Date.parse(`${START}Z`) } }, [corrected]);
  await waitFor(() => expect(stored()).toMatchObject({ status: 'paused', duration: 3.5 * HOUR }));
  await waitFor(isNothingLeft); // nor is any other time offered
});

test.each([
  ['is taken', false],
  ['is taken once, though two windows offer it', true],
])(
  'where another machine has ended the run later, both times are named, and that of the click %s',
  async (_, isTaken) => {
    git.files = { shop: [], site: [] };
    const ended = { ...run, status: 'paused', duration: 15 * HOUR };
    const later = { ...ended, duration: 16 * HOUR, invoice_notes: 'Billed' }; // it went on for an hour
    vi.mocked(getTimer).mockResolvedValue({ success: true, ...later });
    const entry = { id: 1, status: 'paused', duration: ended.duration, notes: null, updated_at: '2026-11-12 23:00:00' };
    vi.mocked(getTimerHistory).mockResolvedValue({ success: true, history: [entry] });
    // The run ended with 15 h, 13 h after the click's 2 h. Only these come off the present 16 h,
    // so 3 h are offered and the hour worked later is kept.
    const stop = { seconds: 2 * HOUR };
    const { user, stored } = openPage({ 'stop 7': { stop, start: Date.parse(`${START}Z`) } }, [later]);
    await screen.findByText(/^“Pins” has 16:00 h: .* your click it has 03:00 h\.$/);
    expect(unsentTexts.now().has('stop 7')).toBe(true); // the next page would offer it
    // The other window's correction is in the history by now: 15 h, then 3 h, then 20 h on the
    // timer. The drop tells timeAfterClick that somebody has corrected it, although the timer has
    // more again.
    if (isTaken) {
      const corrected = { ...entry, id: 2, duration: 3 * HOUR };
      vi.mocked(getTimer).mockResolvedValue({ success: true, ...later, duration: 20 * HOUR }); // it goes on since
      vi.mocked(getTimerHistory).mockResolvedValue({ success: true, history: [entry, corrected] });
    }
    await user.click(screen.getByRole('button', { name: 'Use 03:00 h' }));
    const taken = { duration: 3 * HOUR, invoice_notes: 'Billed' };
    if (!isTaken) await waitFor(() => expect(stored()).toMatchObject(taken));
    expect(stopTimer).not.toHaveBeenCalled();
    // Waited for before the saves are counted, as a count of zero would also hold before the click
    // has been dealt with.
    await waitFor(isNothingLeft);
    expect(saveTimer).toHaveBeenCalledTimes(isTaken ? 0 : 1);
  },
);

test('a question that was open when its page was closed comes again, for what the timer was on', async () => {
  // The timer has been moved to another project and has no task any more. The commit must still go
  // to the task and project in the record.
  const moved = { ...run, status: 'paused', project_id: 'p2', task_id: null };
  vi.mocked(getTimer).mockResolvedValue({ success: true, ...moved });
  const { user } = openPage({ 'ended timer 7': { task_id: 'a1', task_title: 'Pins', project_id: 'p1' } }, [moved]);
  await user.type(await screen.findByLabelText('Commit Message'), 'Mend the map');
  await user.click(screen.getByRole('button', { name: 'Commit Changes' }));
  await waitFor(() => expect(git.bridge.gitCreatePR).toHaveBeenCalledWith('task-a1-pins', 'Pins', 'p1'));
  await waitFor(() => expect(saveTimer).toHaveBeenCalledOnce());
  // The message is added below the note that the timer had, and both go out in one save.
  expect(vi.mocked(saveTimer).mock.lastCall![0].notes).toBe('Planning\nMend the map');
  await waitFor(isNothingLeft);
});

test('a start whose page was left before its branch was checked out has the next page do it', async () => {
  const gitCheckoutBranch = vi.fn(async () => ({ success: true, results: [] }));
  vi.stubGlobal('ipc', { ...git.bridge, gitCheckoutBranch });
  git.files = { shop: [], site: [] };
  // Without a branch set for the task, the hook would check nothing out.
  setTaskBranch('a1', 'map');
  vi.mocked(getTimer).mockResolvedValue({ success: true, ...run });
  // The record and the running timer have the same id, so useLeaveTask asks nothing and lets the
  // repositories move. The checkout follows from the running timer's task.
  openPage({ 'ended timer 7': { task_id: 'a1', task_title: 'Pins', project_id: 'p1' } }, [run]);
  await waitFor(() => expect(gitCheckoutBranch).toHaveBeenCalledExactlyOnceWith('map', 'p1', expect.anything()));
  await waitFor(isNothingLeft);
});

test("a timer that still runs, since the next one's start never arrived, is no reason to ask about its files", async () => {
  const running = { ...run, task_id: null, task_title: null };
  vi.mocked(getTimer).mockResolvedValue({ success: true, ...running });
  openPage({ 'ended timer 7': { task_id: null, task_title: null, project_id: 'p1' } }, [running]);
  await waitFor(isNothingLeft);
  // Checked only after the record has gone, when a question would have had its chance to open.
  expect(screen.queryByRole('dialog')).toBeNull();
});

test('a promised push is done by the next page, and again while there is no connection; each commit is noted once', async () => {
  const repositories = ['shop', 'site'].map((name) => ({ name, branch: 'pins' }));
  const commits = [{ message: 'Mend the map', repositories }];
  const push = { branch: 'pins', task: { id: 'a1', title: 'Pins' }, projectId: 'p1', commits, isUnasked: false };
  const result = (repo: string, fields: object) => ({ repo, message: '', ...fields });
  const offline = { success: false, error: 'offline', reason: 'No connection.', isOffline: true };
  // One answer for each round: `shop` is offline at first and has its pull request the second
  // time, while `site` fails both times without being offline.
  const answers = [offline, { success: true, prUrl: 'https://github.com/tallow/shop/pull/4' }].map((shop) => ({
    success: true,
    results: [result('shop', shop), result('site', { success: false })], // a service that it doesn't know
  }));
  git.bridge.gitCreatePR!.mockResolvedValueOnce(answers[0]).mockResolvedValueOnce(answers[1]);
  git.bridge.gitUpdatePR!.mockResolvedValueOnce({ success: true, results: [result('shop', offline)] });
  openPage({ 'promised push 1': push }, []);
  await waitFor(() => expect(git.bridge.gitUpdatePR).toHaveBeenCalledOnce());
  // Lets the promises that are still pending settle, so that the record is looked for after the
  // failed round and not in the middle of it.
  await act(async () => {});
  expect(unsentTexts.now().has('promised push 1')).toBe(true);

  // Stands for the connection coming back, which starts the second round.
  act(() => void window.dispatchEvent(new Event('online')));
  await waitFor(isNothingLeft);
  expect(git.bridge.gitCreatePR).toHaveBeenCalledTimes(2);
  // The commit is in both repositories, but the last call names `site` alone, the one for which no
  // pull request came back.
  expect(git.bridge.gitUpdatePR).toHaveBeenLastCalledWith('pins', 'Mend the map', 'p1', ['site']);
  expect(updateTask).toHaveBeenCalledExactlyOnceWith({ id: 'a1', pr: 'https://github.com/tallow/shop/pull/4' });
});
