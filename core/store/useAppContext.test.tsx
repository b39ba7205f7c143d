/*
 * Runs the hooks against a real store, with small probe components drawn inside `StoreProvider`.
 * Each test writes to the store and then checks the text on the page, how often a probe was drawn,
 * or which values a handler collected. The store is shared with the helpers and made anew before
 * each test, so no written key carries over. Draw counts include the first draw, and the tests
 * that check them leave out `StrictMode`, which calls components twice in development.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { Activity, StrictMode, useCallback, useEffect, type ReactNode } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { sampleTimer } from '#testing/samples/timer.ts';
import type { LiveMessage } from '../realtime/events.ts';
import type { Timer } from '../records/timer.ts';
import { createAppStore, type AppContext, type AppStore } from './createAppStore.ts';
import { memoizeByList } from './memoizeByList.ts';
import type { AppState } from './state.ts';
import { StoreProvider } from './StoreProvider.tsx';
import { useAppContext, useSelect, useStoreEvent } from './useAppContext.ts';

let store: AppStore;
beforeEach(() => {
  store = createAppStore();
});

const show = (children: ReactNode) => render(<StoreProvider store={store}>{children}</StoreProvider>);

/**
 * `read` runs while the component is being drawn, so the keys it touches are the ones that can
 * draw it again. `drawn` counts the calls of the component, not changes to the page.
 */
function Reader({ read, drawn }: { readonly read: (context: AppContext) => unknown; readonly drawn?: () => void }) {
  const context = useAppContext();
  drawn?.();
  return <p>{JSON.stringify(read(context))}</p>;
}

test('only those who read a changed key are drawn again', () => {
  const drawn = { dark: vi.fn(), tasks: vi.fn(), nothing: vi.fn() };
  show(
    <>
      <Reader read={({ state }) => state.dark} drawn={drawn.dark} />
      <Reader read={({ state }) => state.tasks.length} drawn={drawn.tasks} />
      <Reader read={({ setItem }) => typeof setItem} drawn={drawn.nothing} />
    </>,
  );
  act(() => store.setItem('dark', true));
  // Writing the value that is already there must not draw anything: the two calls expected for
  // `dark` are the first draw and the one change.
  act(() => store.setItem('dark', true));
  expect(drawn.dark).toHaveBeenCalledTimes(2);
  expect(drawn.tasks).toHaveBeenCalledOnce();
  expect(drawn.nothing).toHaveBeenCalledOnce();
});

function ThroughHelper() {
  const { state } = useAppContext();
  // The helper is renewed only when `state` is another object, so a `state` that kept its identity
  // after a change would leave the old width on the page.
  const describe = useCallback(() => String(state.chatDrawerWidth), [state]);
  return <p>{describe()}</p>;
}
function ThroughProp({ state }: { readonly state: AppState }) {
  return <p>{state.chatDrawerWidth}</p>;
}
/**
 * The key is read in the child, after this component has returned, yet the read has to count for
 * the `state` that was obtained here.
 */
function Parent() {
  return <ThroughProp state={useAppContext().state} />;
}

test.each([
  ['a property', () => <Reader read={({ state }) => state.chatDrawerWidth} />],
  ['a copy of the whole state', () => <Reader read={({ state }) => ({ ...state }).chatDrawerWidth} />],
  ['getItem', () => <Reader read={({ getItem }) => getItem('chatDrawerWidth')} />],
  ['a memoised helper', () => <ThroughHelper />],
  ['the state as a property', () => <Parent />],
])('a change reaches what reads it through %s', (_, reader) => {
  show(<StrictMode>{reader()}</StrictMode>);
  act(() => store.setItem('chatDrawerWidth', 400));
  // The second write shows that a reader still follows the key after it has been drawn again once.
  act(() => store.setItem('chatDrawerWidth', 410));
  expect(screen.getByText('410')).toBeTruthy();
});

test('keys may be added while the application runs', () => {
  // Both questions are first asked while the key does not exist, so a key that was looked for and
  // not found has to be followed too.
  show(<Reader read={({ state, getItem }) => ['draft' in state, getItem('draft')]} />);
  act(() => store.setItem('draft', 'a'));
  expect(screen.getByText('[true,"a"]')).toBeTruthy();
});

test('writes that belong together draw a reader once, in the order they came', () => {
  const drawn = vi.fn();
  show(<Reader read={({ state }) => [state.unreadNumMessages, state.dark]} drawn={drawn} />);
  act(() =>
    store.batch(() => {
      store.setItem('dark', true);
      // From 0 this climbs through 1, 3 and 7 to 2^50 - 1, which a number still holds exactly; the
      // next loop halves it back to 0. Updates that were lost, or run in another order, would end
      // elsewhere.
      for (let at = 0; at < 50; at++) store.setItemFn('unreadNumMessages', (count) => count * 2 + 1);
      for (let at = 0; at < 50; at++) store.setItemFn('unreadNumMessages', (count) => (count - 1) / 2);
    }),
  );
  expect(drawn).toHaveBeenCalledTimes(2);
  expect(screen.getByText('[0,true]')).toBeTruthy();
});

test('a handler sees the state as it was drawn, also in a key that nobody read before', async () => {
  const seen: unknown[] = [];
  function Button() {
    const { state, setItem, getItem, getCurrentContext } = useAppContext();
    async function press() {
      setItem('chatDrawerWidth', state.chatDrawerWidth + 1);
      // `state` and `getItem` still give the width from before the write, and only
      // `getCurrentContext` gives the new one: 400, 400, 401 on the first click. Nothing reads the
      // width during the draw, yet the 400 written after mounting is seen.
      seen.push(state.chatDrawerWidth, getItem('chatDrawerWidth'), await getCurrentContext('chatDrawerWidth'));
    }
    return <button onClick={() => void press()}>Widen</button>;
  }
  show(<Button />);
  act(() => store.setItem('chatDrawerWidth', 400));
  await act(async () => fireEvent.click(screen.getByRole('button')));
  await act(async () => fireEvent.click(screen.getByRole('button')));
  expect(seen).toEqual([400, 400, 401, 401, 401, 402]);
});

test('an effect cleans up with what it was set up with, and a hidden part catches up when it is shown', () => {
  const left = vi.fn();
  function Panel() {
    const { state } = useAppContext();
    // The cleanup reads `state` late, when the panel is hidden, and must still find the 350 of its
    // own draw.
    useEffect(() => () => left(state.chatDrawerWidth), [state.chatDrawerWidth]);
    return <p>{state.chatDrawerWidth}</p>;
  }
  const page = (mode: 'visible' | 'hidden') => (
    <StoreProvider store={store}>
      <Activity mode={mode}>
        <Panel />
      </Activity>
    </StoreProvider>
  );
  const { rerender } = render(page('visible'));
  rerender(page('hidden'));
  expect(left.mock.lastCall).toEqual([350]);
  // Hiding has undone the panel's effects, its subscription among them, so this write is only
  // noticed when the panel is shown again.
  act(() => store.setItem('chatDrawerWidth', 400));
  rerender(page('visible'));
  expect(screen.getByText('400')).toBeTruthy();
});

test('a row draws again only when what it takes from a list has changed, and rows share one index', () => {
  const drawn = vi.fn();
  // The notes are wrapped in an array that is new with each index. Row `a` stays undrawn only
  // because `useSelect` compares arrays by their elements.
  const index = vi.fn((timers: readonly Timer[]) => new Map(timers.map((timer) => [timer.task_id, [timer.notes]])));
  const notesByTask = memoizeByList(index);
  function Row({ task }: { readonly task: string }) {
    drawn(task);
    return <p>{useSelect('timers', (timers) => notesByTask(timers).get(task))}</p>;
  }
  store.setItem('timers', [
    sampleTimer({ id: 1, task_id: 'a', notes: 'A' }),
    sampleTimer({ id: 2, task_id: 'b', notes: 'B' }),
  ]);
  show(['a', 'b'].map((task) => <Row key={task} task={task} />));
  act(() => store.updateItem('timers', { id: 2, notes: 'Changed' }));
  expect(screen.getByText('Changed')).toBeTruthy();
  expect(drawn.mock.calls).toEqual([['a'], ['b'], ['b']]);
  // Once for each of the two lists, not once for each row.
  expect(index).toHaveBeenCalledTimes(2);
});

test('events that arrive together are handed over one by one, past a handler that fails', () => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  const heard = vi.fn();
  function Chat({ handler }: { readonly handler: (message: LiveMessage) => void }) {
    useStoreEvent('newMessage', handler);
    return null;
  }
  const { unmount } = show(
    <StrictMode>
      <Chat
        handler={() => {
          // This handler is subscribed first, so its error comes before the other one's turn with
          // each event.
          throw new Error('broken');
        }}
      />
      <Chat handler={({ task_id }) => heard(task_id)} />
    </StrictMode>,
  );
  const arrive = (task_id: string) =>
    store.setItem('newMessage', { item_type: 'TASK_MESSAGE', task_id, _receivedAt: 0 });
  // The store keeps one value under the key, so the first two messages would be lost to a hook
  // that only looked at the latest state.
  act(() => store.batch(() => ['a', 'b', 'a'].forEach(arrive)));
  // Clearing the key is no event. Three calls, not six, also show that the extra subscription
  // `StrictMode` makes was ended.
  act(() => store.setItem('newMessage', undefined));
  expect(heard.mock.calls).toEqual([['a'], ['b'], ['a']]);
  unmount();
  arrive('c');
  expect(heard).toHaveBeenCalledTimes(3);
});
