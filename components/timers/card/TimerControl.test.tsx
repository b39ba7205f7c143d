/*
 * Checks what “Resume” on a card sends: the id of a timer to go on with, or the task, project or
 * client for a new one. Each case puts the pressed timer and some others into the state, clicks,
 * and compares the calls of both mocked requests. It also follows a note that was typed but not
 * sent, which must end up with the timer it was typed for.
 */
import { act, screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { now } from '#core/lib/time.ts';
import type { Timer } from '#core/records/timer.ts';
import { restartTimer, saveTimer, startProjectTimer } from '#core/services/timers.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleTask } from '#testing/samples/task.ts';
import { sampleTimer, savedTimer } from '#testing/samples/timer.ts';
import { notePlace } from '../notes/notePlace.ts';
import { TimerControl } from './TimerControl.tsx';

// Only the task “elsewhere” can be fetched, and it belongs to p2 while the timers are on p1. Other
// ids get a 404.
vi.mock('#core/services/tasks.ts', () => ({
  getTaskQuick: async (id: string) =>
    id === 'elsewhere' ? { success: true, task: { id, project_id: 'p2' } } : { success: false, status: 404 },
  updateTask: vi.fn(),
}));
vi.mock('#core/services/timers.ts', () => ({
  restartTimer: vi.fn(),
  saveTimer: vi.fn(async (sent) => ({ success: true, timer: savedTimer(sent) })),
  startProjectTimer: vi.fn(),
}));
/**
 * Both ways to resume are read as one list, so a case also fails if a second request goes out.
 */
const requests = [vi.mocked(restartTimer), vi.mocked(startProjectTimer)];
beforeEach(() => {
  clearPersonalState();
  vi.mocked(saveTimer).mockClear();
  // Each request is refused, since the cases look at what was sent and not at what follows a
  // success.
  for (const request of requests) request.mockReset().mockResolvedValue({ success: false, status: 409 });
});

/**
 * The timers share task, project and client unless a row overrides them, so a row names just what
 * sets its timer apart.
 */
const today = (id: number, fields: Partial<Timer> = {}) =>
  sampleTimer({ id, task_id: 'a1', project_id: 'p1', client_id: 'c1', report_at: now().toISOString(), ...fields });
const earlier = (fields: Partial<Timer> = {}) => today(7, { report_at: '2020-01-01 10:00:00', ...fields });
const NO_TASK = { task_id: null };
const BLANK = { task_id: null, project_id: null, client_id: null };
const ON_CLIENT = { task_id: null, project_id: null };

// A row holds the pressed timer, the others in the state and the fields that the one request must
// contain. For example, timer 7 is from 2020, and 8 and 9 are of today on the same task; 8 has its
// time to bill set, so 9 is the one to go on with.
test.each<[string, Timer, readonly Timer[], object]>([
  ['of today', today(7), [today(8)], { id: 7, notes: 'Call Sam' }],
  ['of today, while another one of its task runs', today(7), [today(8, { status: 'running' })], { id: 7 }],
  ['of an earlier day', earlier(), [today(8, NO_TASK)], { task_id: 'a1' }],
  [
    'of an earlier day, while another one of that day still runs',
    earlier(),
    [earlier({ id: 8, status: 'running' })],
    { task_id: 'a1' },
  ],
  ['that nobody is billed for', earlier({ is_billable: false }), [], { task_id: 'a1', is_billable: 0 }],
  ['of an earlier day, with one of today', earlier(), [today(8, { invoice_duration: 60 }), today(9)], { id: 9 }],
  ['whose time to bill is set', today(7, { invoice_duration: 60 }), [], { task_id: 'a1' }],
  ['from before its task moved', today(7, { task_id: 'moved' }), [], { task_id: 'moved' }],
  ['from before its task moved elsewhere', today(7, { task_id: 'elsewhere' }), [], { task_id: 'elsewhere' }],
  ['on a project alone', earlier(NO_TASK), [today(8)], { project_id: 'p1', task_id: '' }],
  ['on a project alone, with one of today', earlier(NO_TASK), [today(8), today(9, NO_TASK)], { id: 9 }],
  ['on a client alone', earlier(ON_CLIENT), [today(8, NO_TASK)], { client_id: 'c1', project_id: '', task_id: '' }],
  ['on nothing', today(7, BLANK), [today(8, BLANK)], { id: 7 }],
  ['on nothing, of an earlier day', earlier(BLANK), [today(8, BLANK)], { project_id: '', task_id: '' }],
])('"Resume" on the card of a timer %s', async (_, timer, others, sent) => {
  // The state knows “moved” as a task of p2, though its timer still says p1. “elsewhere” is
  // missing from the state, so its project can only come from the mocked `getTaskQuick`.
  const tasks = [sampleTask({ id: 'moved', project_id: 'p2' })];
  const timers = [timer, ...others];
  const { user, store } = renderInApp(<TimerControl timer={timer} />, { state: { timers, tasks } });
  // The pressed timer has the id 7 in each row, so the text is kept under its place.
  act(() => unsentTexts.keep(notePlace(7), { text: 'Call Sam', from: '' }));
  await user.click(screen.getByRole('button', { name: /^Resume timer/ }));
  await waitFor(() =>
    expect(requests.flatMap<unknown>(({ mock }) => mock.calls)).toEqual([[expect.objectContaining(sent)]]),
  );

  // What was typed stays with the time that it was typed for.
  const isItself = 'id' in sent && sent.id === 7;
  // If 7 itself goes on, its note travels with that request and nothing is saved apart. Otherwise
  // one save must carry the note to 7, with its duration of 3600 seconds.
  const saved = { id: 7, notes: 'Call Sam', duration: 3600 };
  expect(vi.mocked(saveTimer).mock.calls).toEqual(isItself ? [] : [[expect.objectContaining(saved)]]);
  // The mark for a starting timer has to go away after a refusal too.
  await waitFor(() => expect(store.now().isTimerStarting).toBe(false));
});
