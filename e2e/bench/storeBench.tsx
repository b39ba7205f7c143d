/*
 * Counts how often components are drawn when the store changes. `changeOneKey` writes one key and
 * compares the renders of its readers with those of the others, while `burst` sends chat events
 * through `receiveEvents` and looks at what was applied, in which order it was heard, and how
 * often a reader was drawn within one frame. Both mount through `show` into the same root element,
 * so `runAll` awaits one before it starts the other, and each unmounts before it returns. The
 * results are left on `window.benchResult`.
 */
import type { ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import type { Socket } from 'socket.io-client';
import { receiveEvents } from '#core/realtime/receiveEvents.ts';
import type { UserData } from '#core/records/person.ts';
import type { Task } from '#core/records/task.ts';
import { createAppStore, type AppStore } from '#core/store/createAppStore.ts';
import { StoreProvider } from '#core/store/StoreProvider.tsx';
import { useAppContext, useStoreEvent } from '#core/store/useAppContext.ts';

const KEYS = 30;
const READERS_PER_KEY = 10;
const EVENTS = 50;

declare global {
  interface Window {
    benchResult?: Awaited<ReturnType<typeof runAll>>;
  }
}

/** 300 readers over 30 keys, and a write to one of the keys. */
export async function changeOneKey() {
  // One counter for each of the 30 × 10 = 300 readers. It is raised while rendering, so a render
  // that changes nothing on the page counts too.
  const renders = Array.from({ length: KEYS * READERS_PER_KEY }, () => 0);
  function Reader({ reader }: { readonly reader: number }) {
    renders[reader]! += 1;
    return <i>{String(useAppContext().getItem(`key${reader % KEYS}`))}</i>;
  }
  const store = createAppStore();
  const unmount = show(
    store,
    renders.map((_, reader) => <Reader key={reader} reader={reader} />),
  );
  // Mounting has drawn the readers already. From here on the counters hold only what the write
  // causes.
  renders.fill(0);
  await draw(() => store.setItem('key7', 1));
  unmount();
  // Readers 7, 37, 67 and so on up to 277 read `key7`: ten of them, whose renders `sum(true)` adds
  // up. `sum(false)` adds those of the other 290.
  const sum = (isOfKey: boolean) =>
    renders.filter((_, reader) => (reader % KEYS === 7) === isOfKey).reduce((all, count) => all + count, 0);
  return { readersOfKey: READERS_PER_KEY, rendersOfKey: sum(true), rendersOfOthers: sum(false) };
}

/** 50 live events, spread over some frames, while 100 components read what they change. */
export async function burst() {
  const frames = new Map<string, number>();
  const heard: (string | undefined)[] = [];
  function Reader({ reader }: { readonly reader: number }) {
    // The timeline's time stands still within a frame, so two renders of a reader in the same
    // frame fall on the same key and are counted as 2.
    const frame = `${reader} at ${String(document.timeline.currentTime)}`;
    frames.set(frame, (frames.get(frame) ?? 0) + 1);
    const { state } = useAppContext();
    return <i>{state.tasks.length + state.unreadNumMessages + (state.newMessage?._receivedAt ?? 0)}</i>;
  }
  function Listener() {
    useStoreEvent('newMessage', ({ id }) => heard.push(id));
    return null;
  }

  const store = createAppStore({ userData: { user_id: 1 } as UserData, tasks: makeTasks(50) });
  const listeners = new Map<string, (push: object) => void>();
  // Keeps the listeners by the name of their event, so that the loop below can call them directly,
  // without a connection.
  const socket = { on: (name: string, listener: () => void) => listeners.set(name, listener), off: () => undefined };
  const stop = receiveEvents(socket as unknown as Socket, store);
  const unmount = show(
    store,
    <>
      <Listener />
      {Array.from({ length: 100 }, (_, reader) => (
        <Reader key={reader} reader={reader} />
      ))}
    </>,
  );
  await nextFrame();
  frames.clear();
  const sent = Array.from({ length: EVENTS }, (_, at) => String(at));
  for (const id of sent) {
    listeners.get('chat-message')?.({ data: { item_type: 'TASK_MESSAGE', id, task_id: `task ${id}` } });
    // Pauses after the ids 4, 9, 14 and so on up to 49. The events thus come in ten groups of
    // five, and not all in one go that could be drawn at once.
    if (Number(id) % 5 === 4) await new Promise((resolve) => setTimeout(resolve, 2));
  }
  await nextFrame();
  await nextFrame();
  // The 50 messages name 50 different tasks, so the sum is 50 when each has raised its own task by
  // one.
  const unread = store.now().tasks.reduce((sum, task) => sum + task.num_unread_messages, 0);
  stop();
  unmount();
  return {
    sent: EVENTS,
    applied: unread,
    heardInOrder: heard.filter((id, at) => id === sent[at]).length,
    mostRendersInOneFrame: Math.max(...frames.values()),
  };
}

function makeTasks(count: number): Task[] {
  return Array.from(
    { length: count },
    (_, at) => ({ id: `task ${at}`, title: `Task ${at}`, num_unread_messages: 0 }) as Task,
  );
}

function show(store: AppStore, children: ReactNode): () => void {
  const root = createRoot(document.getElementById('root')!);
  // With `flushSync` the components are on the page when `show` returns, and the caller can write
  // to the store right away.
  flushSync(() => root.render(<StoreProvider store={store}>{children}</StoreProvider>));
  return () => root.unmount();
}

/** Makes a change and waits until it is on the page. */
async function draw(change: () => void): Promise<void> {
  change();
  await nextFrame();
}

/**
 * The frame's callback runs before the browser paints, and the timer set in it fires afterwards,
 * so whoever waits goes on after the paint.
 */
function nextFrame(): Promise<unknown> {
  return new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
}

async function runAll() {
  return { changeOneKey: await changeOneKey(), burst: await burst() };
}

window.benchResult = await runAll();
