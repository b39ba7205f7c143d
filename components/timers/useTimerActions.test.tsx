/*
 * Runs save, stop, resume and start against mocked requests and the store of a test app, then
 * compares what was sent with what the page holds afterwards. `actionsOn` gives the page its
 * timers and lets the server answer with the same ones, or with changes that the page has missed.
 * Each test sets the answers to the requests it expects, and some hold one back to fix the order
 * in which things arrive.
 */
import { waitFor } from '@testing-library/react';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { present } from '#core/lib/clock.ts';
import { withStandIns } from '#core/records/record.ts';
import type { Timer } from '#core/records/timer.ts';
import { getTimer, restartTimer, saveTimer, startProjectTimer, stopTimer } from '#core/services/timers.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { invoiceNumber } from '#testing/samples/invoice.ts';
import { sampleTimer, savedTimer } from '#testing/samples/timer.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess, toastWithStep } from '#ui/toasts/toasts.ts';
import { useTimerActions } from './useTimerActions.ts';

vi.mock('#ui/toasts/toastFailure.ts', () => ({ toastFailure: vi.fn() }));
vi.mock('#ui/toasts/toasts.ts', () => ({ toastSuccess: vi.fn(), toastWithStep: vi.fn() }));
// The real module runs here, so what counts as the newest record comes from the mocked `getTimer`.
vi.unmock('#core/timers/newestTimer.ts');
vi.mock('#core/services/timers.ts', () => ({
  getTimer: vi.fn(),
  restartTimer: vi.fn(),
  saveTimer: vi.fn(),
  startProjectTimer: vi.fn(),
  stopTimer: vi.fn(),
}));
const request = vi.mocked(saveTimer);
beforeEach(() => {
  // This empties the recorded calls but keeps implementations that an earlier test has set, so a
  // test must set the answers it relies on itself.
  vi.clearAllMocks();
  clearPersonalState();
});

const timer = sampleTimer({ id: 7, notes: 'Call', duration: 60 });

/** The page has these timers, and so has the server unless it is said otherwise. */
function actionsOn(timers: readonly Timer[], changed: Partial<Timer> = {}) {
  const { store, result } = renderHookInApp(useTimerActions, { state: { timers } });
  vi.mocked(getTimer).mockImplementation(async (id) => {
    // Looked up at the time of the request, not taken from `timers`: a later action finds what an
    // earlier one has saved. `changed` is laid on top and wins over both.
    const known = store.now().timers.find((one) => one.id === id)!;
    return { success: true, ...known, ...changed, effective_default_client_rate: { rate: 90, source: 'Project' } };
  });
  return { store, actions: result.current };
}

const BILLED = { project_id: 'p2', client_rate: 120, invoice_id: invoiceNumber('1001'), notes: 'Call\nMap' } as const;
const STOPPED = { status: 'paused', duration: 5400 } as const;

test('a page that has missed what became of a timer changes nothing else of it', async () => {
  const running = { ...timer, status: 'running', restarted_at: '2026-11-12 09:00:00' };
  const { store, actions } = actionsOn([running], { ...BILLED, ...STOPPED });
  request.mockImplementation(async (sent) => ({ success: true, timer: savedTimer(sent) }));

  // The server knows by the old status that the typed duration leaves out the time since then.
  await actions.save(running, { duration: 90 });
  // The fields that the page had missed are the server's, but status and duration are not: it
  // sends “running” with the typed 90, not “paused” with 5400.
  expect(request).toHaveBeenLastCalledWith({ ...running, ...BILLED, duration: 90 });
  store.updateItem('timers', running); // by an event from before, which comes late
  // A function gets the newest record instead of the page's, so 5400 + 60 makes 5460. Reckoned
  // from the late event's 60 seconds it would be 120, and the note would have lost “Map”.
  await actions.save(running, ({ notes, duration }) => ({ notes: `${notes}!`, duration: duration + 60 }));
  expect(request).toHaveBeenLastCalledWith({ ...running, ...BILLED, ...STOPPED, notes: 'Call\nMap!', duration: 5460 });
});

test('a save that finds nothing left to change sends no record, which could undo what another window has saved', async () => {
  const { actions } = actionsOn([timer]);
  // It resolves to the timer all the same, as undefined is what a failed save gives.
  expect(await actions.save(timer, () => ({}))).toMatchObject({ id: 7, notes: 'Call' });
  expect(request).not.toHaveBeenCalled();
});

test('without the newest record nothing is sent, and the person is told as of the change itself', async () => {
  const { store, actions } = actionsOn([timer]);
  const failure = { success: false, status: 404, message: 'Not found.' } as const;
  vi.mocked(getTimer).mockResolvedValue(failure);
  const onFailure = vi.fn();
  await actions.save(timer, { notes: '' }, "Couldn't save the note.");
  // With a function of its own for failures, `stop` shows no toast. That is why the one toast
  // expected below is that of the save.
  await actions.stop(timer, {}, onFailure);
  expect(toastFailure).toHaveBeenCalledExactlyOnceWith(failure, "Couldn't save the note.");
  expect(onFailure).toHaveBeenCalledExactlyOnceWith(failure);
  expect([request.mock.calls, vi.mocked(stopTimer).mock.calls, store.now().timers]).toEqual([[], [], [timer]]);
});

// In the second row the status is still “running”. Only `restarted_at`, 11:00 instead of 09:00,
// tells that this is another run, which a late stop must not end.
test.each<[string, Partial<Timer>]>([
  ['stopped', STOPPED],
  ['stopped and started again', { duration: 5400, restarted_at: '2026-11-12 11:00:00' }],
])('a run that is over is not stopped again, and what was written is saved: %s', async (_, changed) => {
  const running = { ...timer, status: 'running', restarted_at: '2026-11-12 09:00:00' };
  const { store, actions } = actionsOn([running], changed);
  request.mockImplementation(async (sent) => ({ success: true, timer: savedTimer(sent) }));
  const now = { ...running, ...changed };
  // The 90 seconds belong to the run that is over, so they are dropped. With nothing else to
  // change, no request goes out, and the page takes over the server's record.
  expect(await actions.stop(running, () => ({ duration: 90 }))).toEqual(now);
  expect([request.mock.calls, store.now().timers]).toEqual([[], [now]]);
  // The note is still worth saving. It goes out as a plain save with the server's duration of
  // 5400, not with 90.
  await actions.stop(running, () => ({ duration: 90, notes: 'Call Sam' }));
  expect(request).toHaveBeenCalledExactlyOnceWith({ ...now, notes: 'Call Sam' });
  expect(stopTimer).not.toHaveBeenCalled();
});

test('where the newest record lacks fields that lists have, the timer is stopped all the same', async () => {
  const running = { ...timer, status: 'running', restarted_at: '2026-11-12 09:00:00' };
  const { actions } = actionsOn([running]);
  // The newest record has no `restarted_at`, while the page knows 09:00. A plain comparison would
  // take that for another run, as in the test above, and the timer would run on. The stop must go
  // out with the page's own values.
  const row = withStandIns({ ...running, restarted_at: null }, { status: '', restarted_at: null });
  vi.mocked(getTimer).mockResolvedValue({ success: true, ...row });
  vi.mocked(stopTimer).mockImplementation(async (sent) => ({ success: true, timer: savedTimer(sent) }));
  await actions.stop(running);
  expect(stopTimer).toHaveBeenCalledExactlyOnceWith(running);
});

test('a timer that was billed elsewhere is refused once: the page has it as it is then', async () => {
  const { store, actions } = actionsOn([timer], BILLED);
  vi.mocked(restartTimer).mockResolvedValueOnce({ success: false, status: 409 });
  // The refusal resolves to undefined, and by then the store has the project, rate and invoice of
  // the newest record.
  expect(await actions.resume(timer)).toBeUndefined();
  expect(store.now().timers).toMatchObject([BILLED]);
});

test('who starts or resumes a timer is told of one that they had forgotten on an earlier day', async () => {
  // Only `Date` is held. The real timeouts go on, which `waitFor` needs below.
  vi.useFakeTimers({ now: new Date('2026-11-12T12:00:00'), toFake: ['Date'] });
  onTestFinished(() => void vi.useRealTimers());
  const forgotten = { ...timer, id: 8, task_title: 'Pins', status: 'running', report_at: '2026-11-11 12:00:00' };
  const ended = { ...forgotten, status: 'paused', duration: 55_200 };
  const { store, actions } = actionsOn([timer, forgotten]);
  const started = { ...timer, status: 'running' };
  vi.mocked(restartTimer).mockImplementationOnce(async () => {
    // The store now has 55,200 seconds before the answer is handled. Compared with that, the timer
    // would have gained nothing and no toast would come, so the timers must be remembered from
    // before the request.
    store.updateItem('timers', ended); // an event brings it before the answer
    return { success: true, timer: started, timers: [ended] };
  });
  await actions.resume(timer);
  const text = 'Your timer of Nov 11 on “Pins” ran until now. It has 15:20 h.';
  await waitFor(() =>
    expect(toastWithStep).toHaveBeenCalledExactlyOnceWith(text, 'Edit', expect.any(Function), expect.anything()),
  );
  vi.mocked(toastWithStep).mock.lastCall![2]();
  expect(store.now().currentView).toMatchObject({ type: 'timer', id: 8 });
});

test('a second save waits for the first, and is laid over what the server answered', async () => {
  const { store, actions } = actionsOn([timer]);
  // Set as soon as the promise below is made, so the test decides when the first save is answered.
  let answerFirst!: (answer: Awaited<ReturnType<typeof saveTimer>>) => void;
  request.mockReturnValueOnce(new Promise((resolve) => (answerFirst = resolve)));
  request.mockImplementationOnce(async (sent) => ({ success: true, timer: savedTimer(sent) }));

  const saves = [actions.save(timer, { notes: 'Call Sam' }), actions.save(timer, { duration: 90 })];
  // Both saves are called, but only one request may be out while its answer is open.
  await waitFor(() => expect(request).toHaveBeenCalledOnce());
  answerFirst({ success: true, timer: { ...timer, notes: 'Call Sam', report_at: '2026-11-12 09:00:00' } });
  await Promise.all(saves);

  // Both calls were given the same old timer. The second request still has the first one's note,
  // and the `report_at` that only the server's answer brought.
  const both = { ...timer, notes: 'Call Sam', duration: 90, report_at: '2026-11-12 09:00:00' };
  expect(request).toHaveBeenLastCalledWith(both);
  expect(store.now().timers).toEqual([both]);
});

test('the start of a timer sets a slow clock right', async () => {
  // The server's time of creation is 300,000 milliseconds, or five minutes, ahead of this machine.
  const created_at = new Date(Date.now() + 300_000).toISOString();
  vi.mocked(startProjectTimer).mockResolvedValueOnce({ success: true, timer: { ...timer, created_at } });
  await actionsOn([]).actions.start({ task_id: 'a1', is_billable: 1 });
  // Rounding to whole minutes swallows the moments that pass between the start and this line.
  expect(Math.round((present() - Date.now()) / 60_000)).toBe(5);
});

test('a late answer does not start the clock of a timer again that another one has paused', async () => {
  const [running, other] = [
    { ...timer, status: 'running' },
    { ...timer, id: 8 },
  ];
  const { store, actions } = actionsOn([running, other]);
  let answerSave!: () => void;
  // This answer repeats the status that was sent, “running”, while the answer to the restart says
  // that timer 7 is paused. The pause has to last.
  request.mockImplementationOnce(async (sent) => {
    await new Promise<void>((resolve) => (answerSave = resolve));
    return { success: true, timer: savedTimer(sent) };
  });
  vi.mocked(restartTimer).mockImplementationOnce(async (sent) => ({
    success: true,
    timer: { ...savedTimer(sent), status: 'running' },
    timers: [{ ...running, status: 'paused' }],
  }));

  const answers = [actions.save(running, { notes: 'Call Sam' }), actions.resume(other)];
  await waitFor(() => expect(request).toHaveBeenCalledOnce());
  answerSave();
  await Promise.all(answers);
  expect(store.now().timers.map(({ status }) => status)).toEqual(['paused', 'running']);
});

test('a failed save is told, changes nothing, and does not hold up the next', async () => {
  const { store, actions } = actionsOn([timer]);
  const failure = { success: false, message: 'No.' } as const;
  request
    .mockResolvedValueOnce(failure)
    .mockImplementationOnce(async (sent) => ({ success: true, timer: savedTimer(sent) }));

  const saves = [actions.save(timer, { notes: '' }, "Couldn't save the note."), actions.save(timer, { duration: 90 })];
  // A failed save resolves to undefined and does not reject, so `Promise.all` gets both results.
  // The second is laid over the unchanged timer and keeps the note “Call”.
  expect(await Promise.all(saves)).toEqual([undefined, { ...timer, duration: 90 }]);
  expect(toastFailure).toHaveBeenCalledExactlyOnceWith(failure, "Couldn't save the note.");
  expect(store.now().timers).toEqual([{ ...timer, duration: 90 }]);
});

test('whoever changes reviewed time is told that it waits for a review again', async () => {
  const reviewed = { ...timer, reviewed_at: '2026-11-12 09:00:00' };
  const { actions } = actionsOn([reviewed]);
  request.mockImplementation(async (sent) => {
    // Plays a server that takes the review back only when the duration differs from the first 60
    // seconds. A new note leaves it in place, 90 seconds clear it, and the toast must follow that
    // answer.
    const reviewed_at = sent.duration === timer.duration ? sent.reviewed_at : null;
    return { success: true, timer: { ...savedTimer(sent), reviewed_at } };
  });
  await actions.save(reviewed, { notes: 'Call Sam' });
  expect(toastSuccess).not.toHaveBeenCalled();
  await actions.save(reviewed, { duration: 90 });
  expect(toastSuccess).toHaveBeenCalledExactlyOnceWith('Saved. This time waits for a review again.');
});
