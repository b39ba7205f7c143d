/*
 * Runs the planner against mocked services and checks the cards on the days, the calls to the
 * server and what survives midnight, failures and a second visit. `kept` plays the server's plan:
 * `getPlanner` answers with it and `savePlan` replaces it, so a planner opened again gets what was
 * saved. `open` renders the view and waits for the first answers, `cards` reads a day as a string
 * and `drop` imitates a drag.
 */
import { act, fireEvent, screen, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { TaskPages } from '#components/tasks/browse/useTaskPages.ts';
import type { DayBlocks, DayPlan } from '#core/records/planning.ts';
import { getCalendarEvents, getCalendarStatus } from '#core/services/calendar.ts';
import { createCommitment, listCommitments } from '#core/services/commitments.ts';
import { getPlanner, savePlan, savePlanBlocks } from '#core/services/planner.ts';
import { scheduleTask } from '#core/services/taskPlanning.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import type { AppState } from '#core/store/state.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleEvent } from '#testing/samples/calendarEvent.ts';
import { sampleCommitment } from '#testing/samples/commitment.ts';
import { sampleTask, sampleTaskUser } from '#testing/samples/task.ts';
import { stubListEnd } from '#testing/stubListEnd.ts';
import { PlannerView } from './PlannerView.tsx';

// The mocks without a factory get their answers in `beforeEach` or in the test that needs them.
vi.mock('#core/services/planner.ts');
vi.mock('#core/services/taskPlanning.ts');
vi.mock('#core/services/commitments.ts');
vi.mock('#core/services/calendar.ts', () => ({ getCalendarStatus: vi.fn(), getCalendarEvents: vi.fn() }));
// Replaced by `inTurn`, whose real code runs here, so that requests still wait for one another.
vi.mock('#core/session/inOwnTurn.ts', async () => ({ inOwnTurn: (await import('#core/lib/inTurn.ts')).inTurn }));

const [TODAY, TOMORROW] = ['2026-11-10', '2026-11-11'];
/**
 * Alpha is finished and so stands below the others; Beta is due on the test's today, and so late
 * on any day after it.
 */
const tasks = [
  sampleTask({ id: 'a', title: 'Alpha', status: 'completed' }),
  sampleTask({ id: 'b', title: 'Beta', due_date: '2026-11-10 00:00:00' }),
  sampleTask({ id: 'c', title: 'Gamma' }),
  sampleTask({ id: 'd', title: 'Delta' }),
];
const NO_CALENDAR = { success: true, connected: false, email: null, connections: [], configured: true } as const;
/**
 * Has just three fields of `TaskPages`. The cast hides this: a component that starts to read
 * another one gets undefined without a type error.
 */
const pages = { tasks, data: tasks, isLoading: false } as unknown as TaskPages;

let kept: DayPlan;
// Preferences and unsent texts outlive a component, so both are emptied, or one test's day and
// drafts would show up in the next.
beforeEach(() => {
  vi.clearAllMocks();
  // Fixes the date while the timers stay real, which is why the tests of midnight wait for the
  // page to notice.
  vi.setSystemTime(new Date(`${TODAY}T12:00:00`));
  localStorage.clear();
  void unsentTexts.forgetAll();
  // The loaded commitments are empty by default, so the last entry has no card in most tests.
  kept = { [TODAY]: ['a', 'b', 'c', 'commitment_9'].map((id) => ({ id })) };
  vi.mocked(getPlanner).mockImplementation(async () => ({ success: true, plan: kept, blocks: {}, leads: [] }));
  vi.mocked(savePlan).mockImplementation(async (plan) => {
    kept = plan;
    return { success: true };
  });
  vi.mocked(listCommitments).mockResolvedValue({
    success: true,
    commitments: [],
    stats: { done: 0, missed: 0, total: 0 },
    current_page: 1,
    last_page: 1,
  });
  vi.mocked(getCalendarStatus).mockResolvedValue(NO_CALENDAR);
  vi.mocked(scheduleTask).mockResolvedValue({ success: true, task_user: sampleTaskUser() });
});

async function open(
  props: { readonly pinnedToday?: boolean; readonly pages?: TaskPages } = {},
  state: Partial<AppState> = {},
) {
  // In place before the render, and fired once the first answers are drawn.
  const inView = stubListEnd();
  const app = renderInApp(<PlannerView pages={pages} projectIds={[]} layout="board" {...props} />, {
    state: { tasks, allowedFeatures: ['commitments'], openCommitments: [], ...state },
  });
  await act(async () => {});
  await inView();
  return app;
}

/**
 * The comma keeps to the name of the day, as in 'Today, Nov 10'. It throws when the day is not in
 * view.
 */
const day = (name: string) => screen.getByRole('region', { name: new RegExp(`^${name}, `) });
const cards = (name: string) =>
  [...day(name).querySelectorAll('.plan-card-name')].map((title) => title.textContent).join();

/** What the browser tells while an entry is dropped on an element. */
async function drop(target: Element, id: string, from?: string) {
  // A browser lists the types in lower case and lets a page read just these while dragging; the
  // data follows on the drop. Without `from` the entry comes from outside the plan and the type
  // reads as an empty string.
  const carried: Record<string, string | undefined> = { 'text/taskId': id, 'text/planFrom': from };
  const dataTransfer = { types: ['text/taskid'], getData: (type: string) => carried[type] ?? '' };
  fireEvent.dragOver(target, { dataTransfer });
  fireEvent.drop(target, { dataTransfer });
  await act(async () => {});
}

test('what is dropped on a day goes last, and on a card before it; finished tasks stand below', async () => {
  localStorage.setItem('mt_zoom', 'week');
  await open();
  expect(cards('Today')).toBe('Beta,Gamma,Alpha');

  // Beta dropped on itself changes nothing. Delta then goes before Beta, and Alpha, being
  // finished, stays last though the plan has it first.
  await drop(screen.getByText('Beta'), 'b', TODAY);
  await drop(screen.getByText('Beta'), 'd');
  expect(cards('Today')).toBe('Delta,Beta,Gamma,Alpha');

  await drop(day('Tomorrow').querySelector('.plan-day')!, 'b', TODAY);
  expect([cards('Today'), cards('Tomorrow')]).toEqual(['Delta,Gamma,Alpha', 'Beta']);
  // Two calls for three drops: a task is scheduled when it gets a new day, not when it is dropped
  // where it stood.
  expect(vi.mocked(scheduleTask).mock.calls).toEqual([
    ['d', TODAY],
    ['b', TOMORROW],
  ]);
  // Beta is due on the 10th and now planned for the 11th, so its card warns of the date.
  expect(within(day('Tomorrow')).getByText(/Nov 10/).textContent).toBe('⚠ Nov 10');
  // The plan is saved after the cards have changed, hence the wait.
  await vi.waitFor(() => expect(kept[TOMORROW]).toEqual([{ id: 'b' }]));
});

test('a task with a day of its own stands there without the plan, and gets its place in it once something is to follow', async () => {
  localStorage.setItem('mt_zoom', 'week');
  localStorage.setItem('mt_bucket', 'all');
  kept = { [TODAY]: [{ id: 'b' }] };
  // Gamma and Delta have today as their next work day but no entry in the plan; they follow Beta,
  // which has one.
  const own = [
    { task_id: 'c', next_work_day: TODAY },
    { task_id: 'd', next_work_day: TODAY },
  ].map((row, id) => sampleTaskUser({ ...row, id }));
  await open({}, { taskUsers: own });
  expect(cards('Today')).toBe('Beta,Gamma,Delta');
  expect(screen.getByRole('region', { name: 'Unplanned work' }).textContent).toContain('caught up');

  await drop(within(day('Today')).getByText('Delta'), 'b', TODAY);
  expect(cards('Today')).toBe('Gamma,Beta,Delta');
  // Gamma is written into the plan because Beta now has to follow it. Delta has nothing after it
  // and needs no entry.
  await vi.waitFor(() => expect(kept[TODAY]).toEqual([{ id: 'c' }, { id: 'b' }]));
  // All three had this day before, so no task is scheduled anew.
  expect(scheduleTask).not.toHaveBeenCalled();

  await drop(day('Tomorrow').querySelector('.plan-day')!, 'd', TODAY);
  expect([cards('Today'), cards('Tomorrow')]).toEqual(['Gamma,Beta', 'Delta']);
});

test('tasks whose ids come as numbers stand on their day once, and move on', async () => {
  localStorage.setItem('mt_zoom', 'week');
  kept = { [TODAY]: [{ id: '42' }] };
  // The plan has the id as the string '42' and the task as a number. Compared strictly they would
  // be two entries, and Omega would stand on the day twice or not at all.
  const numbered = [sampleTask({ id: 42 as unknown as string, title: 'Omega' })];
  await open({ pages: { ...pages, tasks: numbered } });
  const card = within(day('Today')).getByText('Omega').closest<HTMLElement>('[data-entry]')!;
  await drop(day('Tomorrow').querySelector('.plan-day')!, card.dataset['entry']!, TODAY);
  expect([cards('Today'), cards('Tomorrow')]).toEqual(['', 'Omega']);
  // The old day keeps an empty list, and the id is saved as a string again.
  await vi.waitFor(() => expect(kept).toEqual({ [TODAY]: [], [TOMORROW]: [{ id: '42' }] }));
});

test('days take nothing until the plan is there', async () => {
  // Without a loaded plan a drop would save a plan of one entry over the one on the server.
  vi.mocked(getPlanner).mockResolvedValue({ success: false, status: 500 });
  const { user } = await open();
  await drop(day('Today').querySelector('.plan-day')!, 'd');
  expect(savePlan).not.toHaveBeenCalled();

  vi.mocked(getPlanner).mockResolvedValue({ success: true, plan: kept, blocks: {}, leads: [] });
  expect(within(day('Today')).getByRole('alert').textContent).toContain("Couldn't load your plan.");
  await user.click(within(day('Today')).getByRole('button', { name: 'Try again' }));
  expect(cards('Today')).toBe('Beta,Gamma,Alpha');
});

test("a colleague's task that waits for the person has its title among the hours, too", async () => {
  // The task is in `waitingTasks` and not among the person's own pages, so both the card and the
  // block have to look there for its title.
  const blocks = { [TODAY]: [{ taskId: 'w', startMin: 540, endMin: 600 }] };
  vi.mocked(getPlanner).mockResolvedValue({ success: true, plan: { [TODAY]: [{ id: 'w' }] }, blocks, leads: [] });
  await open({}, { waitingTasks: [sampleTask({ id: 'w', title: 'Omega' })] });
  expect(cards('Today')).toBe('Omega');
  expect(screen.getByRole('list', { name: 'Time blocks' }).textContent).toContain('Omega');
});

test('a commitment that could not be added stays in its field', async () => {
  // The first attempt is refused. The field keeps the text as it was typed, spaces included, while
  // the request carries it trimmed.
  vi.mocked(createCommitment).mockResolvedValueOnce({ success: false, status: 422, message: 'Not now.' });
  const { user } = await open();
  await user.click(within(day('Today')).getByRole('button', { name: 'Add' }));
  const field = screen.getByRole('textbox', { name: 'Jot a commitment' });
  await user.type(field, ' Call Priya {Enter}');
  expect(field).toHaveProperty('value', ' Call Priya ');

  const commitment = sampleCommitment({ id: 9, description: 'Call Priya' });
  vi.mocked(createCommitment).mockResolvedValueOnce({ success: true, commitment });
  await user.keyboard('{Enter}');
  expect(vi.mocked(createCommitment).mock.lastCall).toEqual([{ description: 'Call Priya' }]);
  // Emptied but still focused, so that the next commitment can be typed straight away.
  expect([field, document.activeElement]).toEqual([expect.objectContaining({ value: '' }), field]);
  expect(cards('Today')).toContain('Call Priya');
});

test('what is typed while a commitment is added is the next one, and a refused one keeps its words', async () => {
  // Replaced by the promise's `resolve` in the next statement, since a promise runs its function
  // at once; calling `answer` then settles the first request.
  let answer = (_answer: Awaited<ReturnType<typeof createCommitment>>) => {};
  vi.mocked(createCommitment).mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  const commitment = sampleCommitment({ id: 9, description: 'Buy milk' });
  vi.mocked(createCommitment).mockResolvedValueOnce({ success: true, commitment });
  const { user } = await open();
  await user.click(within(day('Today')).getByRole('button', { name: 'Add' }));
  // The first Enter gets no answer yet, the second adds to the queue, and 'Water' is being typed
  // when the answer comes.
  await user.keyboard('Call Priya{Enter}Buy milk{Enter}Water');
  const jots = () =>
    screen.getAllByRole<HTMLInputElement>('textbox', { name: 'Jot a commitment' }).map((field) => field.value);
  expect(jots()).toEqual(['Call Priya', 'Buy milk', 'Water']);
  answer({ success: false, status: 422, message: 'Not now.' });
  // The refused one is a field again with its words, 'Buy milk' has become a card, and the draft
  // is untouched.
  await vi.waitFor(() => expect(jots()).toEqual(['Call Priya', 'Water']));
  expect(cards('Today')).toContain('Buy milk');
  // Typed without a click: the focus must have stayed in the draft while the fields around it
  // changed.
  await user.keyboard(' the plants');
  expect(jots()).toEqual(['Call Priya', 'Water the plants']);
});

test('a page that stays open goes on with the next day, and takes what is being typed along', async () => {
  const { user } = await open();
  const passMidnight = async (date: string) => {
    vi.setSystemTime(new Date(`${date}T00:00:01`));
    // The page notices the new date by a timer of its own, so this may take longer than the usual
    // wait. For '2026-11-11' it waits for 'Today, Nov 11'.
    await vi.waitFor(() => expect(day('Today').getAttribute('aria-label')).toBe(`Today, Nov ${date.slice(-2)}`), 3000);
  };
  await user.click(within(day('Today')).getByRole('button', { name: 'Add' }));
  await user.keyboard('Call');
  await passMidnight(TOMORROW);
  await user.keyboard(' Priya');
  // From the 11th this leads to the 12th, which is over when the next midnight brings the 13th;
  // the view then falls back to today and the draft with it.
  await user.click(screen.getByRole('button', { name: 'Next' }));
  await passMidnight('2026-11-13'); // the day in view has passed meanwhile
  expect(within(day('Today')).getByRole('textbox')).toHaveProperty('value', 'Call Priya');
});

test('who writes on a time block at midnight goes on writing, on the day where it stands', async () => {
  let blocks: DayBlocks = { [TODAY]: [{ taskId: null, label: 'Call', startMin: 540, endMin: 600 }] };
  vi.mocked(getPlanner).mockImplementation(async () => ({ success: true, plan: kept, blocks, leads: [] }));
  // Blocks are saved by day, so the date that comes in shows which day the edited block was taken
  // to belong to.
  vi.mocked(savePlanBlocks).mockImplementation(async (date, now) => {
    blocks = { ...blocks, [date]: now };
    return { success: true };
  });
  const { user } = await open();
  // `hidden` lets the query find the list even while an open editor takes the page behind it out
  // of the accessibility tree.
  const list = () => screen.getByRole('list', { name: 'Time blocks', hidden: true });
  await user.click(within(list()).getByRole('button', { name: /^Call/ }));
  vi.setSystemTime(new Date(`${TOMORROW}T00:00:01`));
  await screen.findByRole('region', { name: 'Today, Nov 11', hidden: true }, { timeout: 3000 });
  await user.keyboard(' Priya{Enter}');
  // Saved under the 10th, where the block stands, though today is the 11th by then. Saved under
  // the new day, it would have moved.
  await vi.waitFor(() => expect(blocks).toMatchObject({ [TODAY]: [{ label: 'Call Priya' }] }));
  // The view has gone on to the new day, which has no blocks.
  expect(list().textContent).toBe('');
});

test('the view is as it was left, but a day that has passed gives way to today', async () => {
  // Yesterday's date is stored, but the view opens on today, as the disabled 'Today' button shows.
  localStorage.setItem('mt_date', '2026-11-09');
  const { user, unmount } = await open();
  expect(screen.getByRole('button', { name: 'Today' })).toHaveProperty('disabled', true);
  await user.click(screen.getByRole('button', { name: 'Next' }));
  await user.click(screen.getByRole('button', { name: 'Focus' }));
  unmount();

  const again = await open();
  expect(day('Tomorrow')).toBeDefined();
  again.unmount();
  // Pinned to today the view ignores the stored day and focus without overwriting them, so the
  // next ordinary visit finds them as they were.
  await open({ pinnedToday: true });
  expect(day('Today')).toBeDefined();
  expect(screen.queryByRole('button', { name: 'Next' })).toBeNull();
  expect([localStorage.getItem('mt_date'), localStorage.getItem('mt_focus')]).toEqual([TOMORROW, '1']);
});

test.each([
  [500, true],
  [403, false],
])(
  'asks for a calendar only when the server says that there is none; after a %i one may be there unread: %s',
  async (status, isUnread) => {
    localStorage.setItem('mt_zoom', 'day');
    // The one-time answer comes before the default of `beforeEach`, so the second `open` hears
    // that there is no calendar. The failed one says `connected: false` too, which must not be
    // taken for that.
    vi.mocked(getCalendarStatus).mockResolvedValueOnce({ ...NO_CALENDAR, success: false, status });
    const { unmount } = await open();
    expect(screen.queryByRole('link', { name: 'Connect Google Calendar' })).toBeNull();
    // One notice after the 500, none after the 403.
    expect(screen.queryAllByText("Your calendar can't be read.")).toHaveLength(Number(isUnread));
    unmount();
    await open();
    screen.getByRole('link', { name: 'Connect Google Calendar' });
    vi.mocked(getCalendarStatus).mockResolvedValueOnce({ ...NO_CALENDAR, success: false, status: 500 });
    // Coming back to the window asks again. This time it fails after a clear answer that there is
    // no calendar, so there is nothing unread to tell of.
    await act(async () => void ['blur', 'focus'].forEach((type) => window.dispatchEvent(new Event(type))));
    expect(screen.queryByRole('alert')).toBeNull();
  },
);

test('a calendar that can no longer be read keeps its known events, and says so until it can', async () => {
  localStorage.setItem('mt_zoom', 'day');
  const event = sampleEvent({ title: 'Board call', start: `${TODAY}T09:00:00`, end: `${TODAY}T10:00:00` });
  const unread = { success: false, status: 422, message: 'Google refused.' } as const;
  vi.mocked(getCalendarStatus).mockResolvedValue({ ...NO_CALENDAR, connected: true });
  // In turn: an event, a refusal and an empty list, for the first load, the return to the window
  // and the retry.
  vi.mocked(getCalendarEvents)
    .mockResolvedValueOnce({ success: true, events: [event] })
    .mockResolvedValueOnce(unread)
    .mockResolvedValue({ success: true, events: [] });
  const { user } = await open();
  screen.getByText('Board call');
  expect(screen.queryByRole('alert')).toBeNull();
  act(() => ['blur', 'focus'].forEach((type) => window.dispatchEvent(new Event(type))));
  const notice = await screen.findByRole('alert');
  expect(notice.textContent).toContain("Your calendar can't be read.");
  expect(within(notice).getByRole('link').getAttribute('href')).toBe('/settings?tab=connections');
  // The refused read leaves the known event in place beside the notice.
  screen.getByText('Board call');
  await user.click(screen.getByRole('button', { name: 'Try again' }));
  await vi.waitFor(() => expect(screen.queryByRole('alert')).toBeNull());
  // The retry succeeded with no events, and that answer does replace the old ones.
  expect(screen.queryByText('Board call')).toBeNull();
});
