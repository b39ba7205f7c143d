import type { AppState } from './state.ts';

/** The value under a key: exact for the keys of `AppState`, unknown for one added at run time. */
export type ValueOf<Key extends string> = Key extends keyof AppState ? AppState[Key] : unknown;

type Listener = (key: PropertyKey) => void;

export type Contents = ReturnType<typeof createContents>;

/** The state record itself, without React. A write takes effect at once and notifies only the readers of its key. */
export function createContents(start: AppState) {
  let state: Readonly<Record<string, unknown>> = { ...start };
  /** Keys written inside `batch`. */
  let held: Set<PropertyKey> | undefined;
  const listeners = new Set<Listener>();
  const handlers = new Map<string, Set<(value: unknown) => void>>();

  /** Makes the readers of a key look at it again. */
  function notify(key: PropertyKey): void {
    if (held) held.add(key);
    else for (const listener of listeners) listener(key);
  }

  /** Calls `listener` with every key that changed. Returns the function that ends it. */
  function listen(listener: Listener): () => void {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  }

  /** Calls `handler` with each value written to the key, also with those that a later one replaces in the same batch. */
  function onValue(key: string, handler: (value: unknown) => void): () => void {
    const those = handlers.get(key) ?? new Set();
    handlers.set(key, those.add(handler));
    return () => void those.delete(handler);
  }

  function write(key: string, value: unknown): void {
    if (key in state && Object.is(value, state[key])) return;
    state = { ...state, [key]: value };
    notify(key);
    for (const handler of handlers.get(key) ?? []) {
      try {
        handler(value);
      } catch (error) {
        console.error(`[Store] A handler of "${key}" failed:`, error);
      }
    }
  }

  function setItem<Key extends string>(key: Key, value: ValueOf<Key>): void {
    write(key, value);
  }

  /** Gives the updater the value that is current when it runs. */
  function setItemFn<Key extends string>(key: Key, update: (value: ValueOf<Key>) => ValueOf<Key>): void {
    if (typeof update === 'function') return write(key, update(state[key] as ValueOf<Key>));
    console.warn(`[Store] setItemFn("${key}") was given no function: its value is set directly`);
    write(key, update);
  }

  /** Writes that belong together: readers of their keys are notified once. */
  function batch(run: () => void): void {
    if (held) return run();
    held = new Set();
    try {
      run();
    } finally {
      const keys = held;
      held = undefined;
      keys.forEach(notify);
    }
  }

  /** Replaces everything; keys that `next` lacks are gone. */
  function reset(next: AppState): void {
    const former = state;
    state = { ...next };
    batch(() => {
      for (const key in { ...former, ...next }) if (!Object.is(former[key], state[key])) notify(key);
    });
  }

  return { now: () => state as unknown as AppState, listen, notify, onValue, setItem, setItemFn, batch, reset };
}
