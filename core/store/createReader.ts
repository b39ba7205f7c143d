import type { AppStore, AppContext } from './createAppStore.ts';
import type { AppState } from './state.ts';

/** What spreading or listing `state` reads. */
const EVERY_KEY = Symbol('every key');

/**
 * What one mounted component reads of the store. `context` stays the same object until a key that the component read
 * has changed, and then is a new one that has read nothing yet.
 */
export function createReader(store: AppStore) {
  let seen = new Map<PropertyKey, unknown>();
  let context: AppContext | undefined;

  function valueIn(state: AppState, key: PropertyKey): unknown {
    return key === EVERY_KEY ? state : state[key as keyof AppState];
  }

  function renew(): AppContext {
    const mine = new Map<PropertyKey, unknown>();
    seen = mine;

    // A value stays as first read for this drawing and its handlers, as with any other variable of a component.
    function read(key: PropertyKey): unknown {
      if (!mine.has(key)) {
        const value = valueIn(store.rendered(), key);
        mine.set(key, value);
        // Its newest change was announced before this component cared for the key.
        if (!Object.is(value, valueIn(store.now(), key))) store.notify(key);
      }
      return mine.get(key);
    }

    const state = new Proxy({} as AppState, {
      get: (_, key) => read(key),
      has: (_, key) => (read(key), key in store.rendered()),
      ownKeys: () => Reflect.ownKeys(read(EVERY_KEY) as AppState),
      getOwnPropertyDescriptor: (_, key) =>
        key in store.rendered() ? { value: read(key), enumerable: true, configurable: true } : undefined,
      set: (_, key) => {
        throw new TypeError(`state.${String(key)} cannot be assigned: use setItem`);
      },
    });
    return {
      ...store.actions,
      state,
      getItem: (key) => (read(key), valueIn(store.rendered(), key) as never),
    };
  }

  function isStale(): boolean {
    const state = store.now();
    for (const [key, value] of seen) if (!Object.is(value, valueIn(state, key))) return true;
    return false;
  }

  return {
    context: () => (context = context && !isStale() ? context : renew()),
    subscribe: (changed: () => void) =>
      store.listen((key) => {
        if (seen.has(key) || seen.has(EVERY_KEY)) changed();
      }),
  };
}
