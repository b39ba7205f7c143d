/*
 * Checks which steps holdSteps keeps waiting and which it lets through, on a history in memory.
 * begin() builds a fresh one with a listener in the router's place: the last path that it was told
 * counts as the page on view. The first table compares that page with history.location, because
 * both must stay put while a question stands and arrive together once it is answered.
 */
import { UNSAFE_createMemoryHistory as createMemoryHistory, createPath } from 'react-router';
import { afterEach, expect, test, vi } from 'vitest';
import { askBeforeLeaving, closeOnLeaving } from '#core/navigation/leavePage.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import { holdSteps } from './pageHistory.ts';

afterEach(clearPersonalState);

function begin() {
  const initialEntries = ['/home', '/days?month=1', '/days?month=2&task_id=42', '/days?month=2', '/settings'];
  // Index 3 is /days?month=2, so go(-3) leads to /home and go(1) to /settings. With v5Compat the
  // listener hears of push and replace too, not only of go.
  const history = holdSteps(createMemoryHistory({ initialEntries, initialIndex: 3, v5Compat: true }));
  const shown = vi.fn<(path: string) => void>();
  history.listen(({ location }) => shown(createPath(location)));
  // Until the first step the listener has heard nothing, so the starting entry is given instead.
  return { history, page: () => shown.mock.lastCall?.[0] ?? '/days?month=2' };
}
type History = ReturnType<typeof begin>['history'];

test.each<[string, (history: History) => void, to: string]>([
  ['a link', (history) => history.push('/invoices'), '/invoices'],
  ['a link to another content of the page', (history) => history.push('/days?month=3'), '/days?month=3'],
  ['a step back', (history) => history.go(-3), '/home'],
  ['a step forward', (history) => history.go(1), '/settings'],
  ['a step back to another content of the page', (history) => history.go(-2), '/days?month=1'],
])('%s waits until what was typed may be lost', (_, leave, to) => {
  const { history, page } = begin();
  const ask = vi.fn<(goOn: () => void) => void>();
  const close = vi.fn();
  askBeforeLeaving(ask);
  closeOnLeaving(close);

  leave(history); // the person stays
  expect(ask).toHaveBeenCalledOnce();
  expect([page(), createPath(history.location)]).toEqual(['/days?month=2', '/days?month=2']);
  expect(close).not.toHaveBeenCalled();

  leave(history);
  // Calls the goOn that came with the second question, as a person would who agrees to lose what
  // was typed.
  ask.mock.lastCall![0]();
  expect([page(), createPath(history.location)]).toEqual([to, to]);
  expect([ask.mock.calls.length, close.mock.calls.length]).toEqual([2, 1]);
  history.push('/home');
  expect(page()).toBe('/home');
});

test.each<[string, (history: History) => void, to: string]>([
  ['a redirect', (history) => history.replace('/login'), '/login'],
  [
    'a link that changes only what is open over the page',
    (history) => history.push('?month=2&task_id=7'),
    '/days?month=2&task_id=7',
  ],
  ['a step back that changes only what is open over the page', (history) => history.go(-1), '/days?month=2&task_id=42'],
])('%s asks nothing', (_, leave, to) => {
  const { history, page } = begin();
  const ask = vi.fn();
  const close = vi.fn();
  askBeforeLeaving(ask);
  closeOnLeaving(close);
  leave(history);
  expect(page()).toBe(to);
  expect([ask.mock.calls, close.mock.calls]).toEqual([[], []]);
});

test('the way back leads past what a link has opened over the page', () => {
  const { history, page } = begin();
  // This takes the place of entry 3, so go(-2) lands on entry 1, /days?month=1. Had it added an
  // entry, the same step would end on entry 2, /days?month=2&task_id=42.
  history.push('?month=2&task_id=7');
  history.go(-2);
  expect(page()).toBe('/days?month=1');
});

test('dialogs without anything typed make way', () => {
  const { history, page } = begin();
  const close = vi.fn();
  closeOnLeaving(close);
  history.go(1);
  expect([page(), close.mock.calls.length]).toEqual(['/settings', 1]);
});

test('what outlives the content of a page is asked about before another page, and no sooner', () => {
  const { history, page } = begin();
  const ask = vi.fn<(goOn: () => void) => void>();
  // With true, steps between the months of /days pass unasked; only the push to /home has to wait.
  askBeforeLeaving(ask, true);
  history.push('/days?month=3');
  history.go(-1);
  expect([page(), ask.mock.calls.length]).toEqual(['/days?month=2', 0]);
  history.push('/home');
  expect([page(), ask.mock.calls.length]).toEqual(['/days?month=2', 1]);
});
