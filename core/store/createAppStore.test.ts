/*
 * Runs the store's actions without React and compares the state that now() returns afterwards. The
 * list changes share one table and one pair of starting rows, while the view tests take a single
 * store through several steps whose order matters. A close guard is handed the step it holds back;
 * the tests keep that step and call it later, as a person's consent would.
 */
import { expect, test, vi } from 'vitest';
import { createAppStore, type AppStore } from './createAppStore.ts';

const row = (id: number | string, name = '') => ({ id, name });

// The expected list is complete and in order, since toMatchObject compares the length of arrays
// too. In the second case '2' finds the row 2, which takes the new name but keeps its numeric id.
test.each<[string, (store: AppStore) => void, unknown]>([
  [
    'updateItem lays fields over in place',
    (s) => s.updateItem('rows', { id: 1, name: 'new' }),
    [row(1, 'new'), row(2)],
  ],
  ['updateItem knows an id in either form', (s) => s.updateItem('rows', row('2', 'x')), [row(1, 'old'), row(2, 'x')]],
  ['updateItem appends', (s) => s.updateItem('rows', row(3)), [row(1, 'old'), row(2), row(3)]],
  ['addItems adds what is missing', (s) => s.addItems('rows', [row(2, 'x'), row(3)]), [row(1, 'old'), row(2), row(3)]],
  ['addItems adds in front', (s) => s.addItems('rows', [row(3)], false), [row(3), row(1, 'old'), row(2)]],
  ['addItem leaves a known row alone', (s) => s.addItem('rows', row(1, 'x')), [row(1, 'old'), row(2)]],
])('%s', (_, change, expected) => {
  const store = createAppStore();
  store.setItem('rows', [row(1, 'old'), row(2)]);
  change(store);
  expect(store.now()).toMatchObject({ rows: expected });
});

test('a key without a list counts as an empty one', () => {
  const store = createAppStore();
  store.addItems('fresh', [row(1)]);
  store.addItem('alsoFresh', row(1));
  expect(store.now()).toMatchObject({ fresh: [row(1)], alsoFresh: [row(1)] });
});

test('misuse is told on the console and changes no list', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  const store = createAppStore();
  const { timers } = store.now();
  // An id of 0 is falsy, so it is turned down like a missing one before the list is touched; toBe
  // below would notice even an equal copy.
  store.updateItem('timers', { id: 0 });
  // @ts-expect-error: there is nothing to add
  store.addItem('rows', undefined);
  expect(store.now().timers).toBe(timers);
  // @ts-expect-error: a value in place of a function
  store.setItemFn('dark', true);
  expect(store.now().dark).toBe(true);
  // Each call is an array of arguments, which String joins into its message.
  expect(warn.mock.calls.map(String)).toEqual([
    expect.stringMatching(/updateItem.*timers/),
    expect.stringMatching(/addItem.*rows/),
    expect.stringMatching(/setItemFn.*dark.*directly/),
  ]);
});

test('a view replaces the one before it, and the guard may keep it open', () => {
  const store = createAppStore();
  store.openView('project', 'p1');
  store.openView('task', 't1', 'attached', { initialRoom: 5 });
  const task = { type: 'task', id: 't1', position: 'attached', data: { initialRoom: 5 } };
  expect(store.now()).toMatchObject({ currentView: task, viewStack: [], lastOpenedChatType: 'task' });

  let goOn = () => {};
  store.registerCloseGuard((step) => {
    goOn = step;
    return false;
  });
  // The guard overwrites goOn whenever it is asked, so after these three requests it holds the
  // opening of the timer and not a close.
  store.closeView();
  expect(store.closeAllViews()).toBe(false);
  store.openView('timer', 7);
  expect(store.now().currentView).toEqual(task);
  goOn(); // the person has agreed
  expect(store.now().currentView).toMatchObject({ type: 'timer', id: 7 });
  expect(store.closeAllViews({ force: true })).toBe(true);
  expect(store.now().currentView).toBeUndefined();

  store.openView('task', 't2');
  store.registerCloseGuard(() => undefined);
  store.closeView();
  expect(store.now()).toMatchObject({ currentView: undefined, lastOpenedChatId: 't1' });
});

test('what lies over a view is asked before the view itself', () => {
  const store = createAppStore({ currentView: { type: 'task', id: 't', position: 'standalone' } });
  const steps: (() => void)[] = [];
  // push returns the new length, at least 1, so the comparison is false and the guard holds the
  // step back after storing it.
  const keep = (goOn: () => void) => steps.push(goOn) < 0;
  store.registerCloseGuard(keep);
  store.registerCloseGuard(keep, 'above');
  store.openView('task', 'u');
  expect([steps.length, store.now().currentView?.id]).toEqual([1, 't']);
  // The first consent only leads on to the view's own guard; the second one opens 'u'.
  steps[0]!();
  expect([steps.length, store.now().currentView?.id]).toEqual([2, 't']);
  steps[1]!();
  expect([steps.length, store.now().currentView?.id]).toEqual([2, 'u']);
});

test('closing the attached view goes back to the last one that stands alone, whatever the guard says', () => {
  const below = { type: 'project', id: 'p', position: 'standalone' } as const;
  const alone = { type: 'task', id: 't', position: 'standalone' } as const;
  const docked = { type: 'invoice', id: '1001', position: 'attached' } as const;
  const store = createAppStore({ currentView: docked, viewStack: [below, alone, docked] });
  store.registerCloseGuard(() => false);
  // Both docked and alone leave the stack, alone to become the current view. The second call finds
  // a view that isn't attached and changes nothing.
  store.closeAttachedView();
  expect(store.now()).toMatchObject({ currentView: alone, viewStack: [below] });
  store.closeAttachedView();
  expect(store.now().currentView).toBe(alone);
});
