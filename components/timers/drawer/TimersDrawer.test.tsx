/*
 * Draws the whole drawer over mocked timer services, a fake clock and a plain mocked card. A test
 * sets what the services answer, opens the drawer, then presses buttons by their names, moves the
 * clock or changes the store directly, and reads the cards in the order in which they stand.
 */
import { act, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { UserData } from '#core/records/person.ts';
import type { Timer } from '#core/records/timer.ts';
import { getSevenDaySummary, getTimers, startProjectTimer } from '#core/services/timers.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleUserData } from '#testing/samples/person.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { textOnScreen } from '#testing/textOnScreen.ts';
import TimersDrawer from './TimersDrawer.tsx';

vi.mock('#core/services/timers.ts', () => ({
  getTimers: vi.fn(),
  getSevenDaySummary: vi.fn(),
  startProjectTimer: vi.fn(),
}));
/**
 * Vitest moves `vi.mock` above the imports, so an ordinary constant would not be set yet when the
 * factory needs it.
 */
const drawCard = vi.hoisted(() => vi.fn());
vi.mock('../card/TimerItem.tsx', () => ({
  // Not memoised: it tells of every time that the list around it is drawn.
  TimerItem({ timer }: { readonly timer: Timer }) {
    drawCard();
    return <article>{timer.notes}</article>;
  },
}));

const THEO = 1004;
/**
 * With a rate of 60 an hour, a minute is worth a dollar, which makes the sums below easy to
 * follow.
 */
const timer = (id: number, notes: string, fields: Partial<Timer> = {}) =>
  sampleTimer({
    id,
    notes,
    user_rate: 60,
    report_at: '2026-11-12 09:00:00',
    ...fields,
  });
const answer = (timers: Timer[] = [], other_timers: Timer[] = []) => ({ success: true, timers, other_timers }) as const;

beforeEach(() => {
  // Time passes only as far as a test moves it, which goes for the running totals and for midnight
  // alike.
  vi.useFakeTimers({ now: new Date('2026-11-12T12:00:00Z') });
  // The list measures itself to know how many cards are in view.
  vi.spyOn(HTMLElement.prototype, 'clientHeight', 'get').mockReturnValue(300);
  // The reset also drops answers queued for one call that an earlier test did not use up.
  vi.mocked(getTimers).mockReset().mockResolvedValue(answer());
  vi.mocked(getSevenDaySummary)
    .mockReset()
    .mockResolvedValue({
      success: true,
      last_seven_days_timers: [
        { date: '2026-11-10', isToday: false, timers: [timer(1, 'Sketch', { report_at: '2026-11-10 09:00:00' })] },
        { date: '2026-11-12', isToday: true, timers: [] },
      ],
    });
  vi.mocked(startProjectTimer).mockReset();
  drawCard.mockClear();
});
afterEach(() => void vi.useRealTimers());

async function open(role: UserData['role'] = 'admin') {
  const { store } = renderInApp(<TimersDrawer />, { state: { userData: sampleUserData({ role }) } });
  // A step of no length lets the mocked answers arrive and be drawn before the test goes on.
  await act(() => vi.advanceTimersByTimeAsync(0));
  return store;
}

/**
 * The asynchronous `act` also waits for answers that the press has asked for, if they are ready.
 */
const press = (name: string | RegExp) => act(async () => screen.getByRole('button', { name }).click());
const cards = () => screen.queryAllByRole('article').map(({ textContent }) => textContent);

test('the total and the chart run on with a timer, and no card is drawn again for it', async () => {
  const running = timer(2, 'Map', { status: 'running', restarted_at: '2026-11-12 11:30:00' });
  vi.mocked(getTimers).mockResolvedValue(answer([timer(3, 'Call'), running]));
  const store = await open();
  // The running timer comes first, although the service named it second.
  expect(cards()).toEqual(['Map', 'Call']);
  const drawn = drawCard.mock.calls.length;
  // One hour of "Call", one of "Map", and the 30 minutes since "Map" was restarted at 11:30.
  screen.getByText('02:30:00');
  await act(() => vi.advanceTimersByTimeAsync(60_000));
  screen.getByText('02:31:00');
  // 151 minutes at 60 an hour. The chart rounds the same time to 2.5 hours.
  screen.getByText('$151.00');
  screen.getByRole('button', { name: 'Tod 2026-11-12: 2.5 hours, $151.00', pressed: true });
  expect(drawCard).toHaveBeenCalledTimes(drawn);

  act(() => store.setItem('presentationMode', 'client'));
  expect(textOnScreen(document.body)).not.toContain('$'); // clients look at the screen
});

test('a bar leads to its day; the late answer for the day before changes nothing', async () => {
  let answerLate: (late: ReturnType<typeof answer>) => void;
  // The first request, for the 12th, stays open until `answerLate` is called; the second, for the
  // 10th, is answered at once.
  vi.mocked(getTimers)
    .mockReturnValueOnce(new Promise((resolve) => (answerLate = resolve)))
    .mockResolvedValueOnce(answer([timer(1, 'Sketch', { report_at: '2026-11-10 09:00:00' })]));
  const store = await open();
  await press(/^Tue 2026-11-10/);
  expect(cards()).toEqual(['Sketch']);
  await act(async () => answerLate(answer([timer(2, 'Map')])));
  // The store is checked as well as the screen: timer 2 must not slip in unseen while another day
  // is in view.
  expect(store.now().timers.map(({ id }) => id)).toEqual([1]);
  expect(vi.mocked(getTimers).mock.calls.map(([params]) => params?.date)).toEqual(['2026-11-12', '2026-11-10']);
});

test('a timer started from another day is shown under today; a second press starts no second one', async () => {
  let answerStart: () => void;
  vi.mocked(startProjectTimer).mockReturnValueOnce(
    new Promise((resolve) => {
      answerStart = () => resolve({ success: true, timer: timer(9, 'New', { status: 'running' }) });
    }),
  );
  await open();
  await press('Previous day');
  screen.getByText('2026-11-11');
  await press('Start New Timer');
  // The first start is still unanswered here, so this press meets a button that is busy.
  await press('Start New Timer');
  await act(async () => answerStart());
  // The 11th was in view, and the new timer counts for the 12th: its card shows that the drawer
  // went back to today.
  expect(cards()).toEqual(['New']);
  expect(startProjectTimer).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ task_id: '', is_billable: 1 }));
});

test('at midnight the new day is shown, with the card of what still runs, which stays to be corrected', async () => {
  vi.setSystemTime('2026-11-12T23:59:50'); // wherever the machine is
  const running = timer(2, 'Map', { status: 'running', restarted_at: '2026-11-12 12:00:00' });
  vi.mocked(getTimers).mockResolvedValueOnce(answer([timer(3, 'Call'), running]));
  const store = await open();
  expect(cards()).toEqual(['Map', 'Call']);
  const card = screen.getByText('Map');
  // From 23:59:50 this leads to 00:00:05 of the next day.
  await act(() => vi.advanceTimersByTimeAsync(15_000));
  screen.getByText('2026-11-13');
  // "Call" stays behind with the 12th; "Map" still runs and is carried over.
  expect(cards()).toEqual(['Map']);
  // The same element, not merely the same text: a list mounted anew would lose the focus and the
  // caret.
  expect(screen.getByText('Map')).toBe(card); // somebody may be writing in it
  expect(getTimers).toHaveBeenLastCalledWith(expect.objectContaining({ date: '2026-11-13' }), expect.anything());

  act(() => store.setItemFn('timers', (timers) => timers.map((one) => ({ ...one, status: 'paused' }))));
  // Once carried over, the card stays by its id, even when the timer no longer runs.
  expect(cards()).toEqual(['Map']);
  await press('Previous day');
  await press('Next day');
  // Choosing a day forgets what was carried over, and a paused timer is not picked up again.
  expect(cards()).toEqual([]);
});

test('a timer that is deleted, here or in another window, counts no longer', async () => {
  vi.mocked(getTimers).mockResolvedValueOnce(answer([timer(2, 'Map'), timer(3, 'Call')]));
  const store = await open();
  screen.getByRole('button', { name: 'Tue 2026-11-10: 1.0 hours, $60.00' });
  // Timer 1 came with the summary and not with the answer for the day; without it the bar falls to
  // zero.
  act(() => store.setItemFn('timers', (timers) => timers.filter(({ id }) => id !== 1)));
  screen.getByRole('button', { name: 'Tue 2026-11-10: 0.0 hours, $0.00' });

  vi.mocked(getTimers).mockResolvedValueOnce(answer([timer(2, 'Map')]));
  act(() => void window.dispatchEvent(new Event('blur')));
  vi.setSystemTime('2026-11-12T12:00:10Z');
  // Coming back to the window after ten seconds asks for the day again. "Call" is missing from the
  // new answer, so two hours become one.
  await act(async () => window.dispatchEvent(new Event('focus')));
  expect(cards()).toEqual(['Map']);
  screen.getByText('01:00:00');
});

test('a day that does not come is told, and asked for again', async () => {
  vi.mocked(getTimers).mockResolvedValueOnce({ success: false });
  await open();
  // An empty list after a failure must not read as a day without timers.
  expect(screen.queryByText('No timer available')).toBeNull();
  await press('Try again');
  expect(screen.queryByRole('alert')).toBeNull();
  screen.getByText('No timer available');
  screen.getByText('00:00:00');

  // Fails for one request only, so the second visit to the 11th can do without the alert.
  vi.mocked(getSevenDaySummary).mockResolvedValueOnce({ success: false });
  await press('Previous day');
  screen.getByRole('alert');
  await press('Next day');
  await press('Previous day');
  expect(screen.queryByRole('alert')).toBeNull();
});

test.each<[UserData['role'], readonly string[]]>([
  ['admin', ['Mine', 'Theirs']],
  ['user', ['Mine']],
])('only owners of the company choose whose time they see: %s', async (role, all) => {
  vi.mocked(getTimers).mockResolvedValue(
    answer([timer(1, 'Mine')], [timer(2, 'Theirs', { company_user_id: THEO, user_id: 4 })]),
  );
  await open(role);
  expect(cards()).toEqual(['Mine']);
  // Only the admin has this button; for the other role the press is left out and the list has to
  // stay as it was.
  if (screen.queryByRole('button', { name: 'All' })) await press('All');
  expect(cards()).toEqual(all);
});

test('guests read what was recorded for them, and can neither start nor change any', async () => {
  vi.mocked(getTimers).mockResolvedValue(answer([timer(1, 'Mine')]));
  await open('guest_user');
  const card = screen.getByRole('article');
  // Guests get the real `RecordedTimer`, as only `TimerItem` is mocked, so the card holds more
  // than the note.
  expect(card.textContent).toContain('Mine');
  expect(card.querySelector('button, input, textarea')).toBeNull();
  // The pattern covers both "Add Timer" and "Start New Timer".
  expect(screen.queryByRole('button', { name: /Timer/ })).toBeNull();
});
