import {
  createContext,
  useCallback,
  useContext,
  useEffect,
  useEffectEvent,
  useMemo,
  useRef,
  useSyncExternalStore,
} from 'react';
import type { AppContext, AppStore } from './createAppStore.ts';
import type { ValueOf } from './createContents.ts';
import { createReader } from './createReader.ts';
import type { AppState } from './state.ts';

export const StoreContext = createContext<AppStore | undefined>(undefined);

const OUTSIDE = { context: () => undefined, subscribe: () => () => undefined };

/**
 * The application's state and what changes it; nothing outside the provider. The component is drawn again only when a
 * key of `state` that it read has changed, so never spread `state` and never list its keys.
 */
export function useAppContext(): AppContext {
  const store = useContext(StoreContext);
  const reader = useMemo(() => (store ? createReader(store) : OUTSIDE), [store]);
  store?.markRendered();
  return useSyncExternalStore<AppContext | undefined>(reader.subscribe, reader.context)!;
}

/**
 * For rows of long lists and other busy places: the component is drawn again only when what `select` takes from the
 * key's value has changed. A list counts as changed when one of its elements has. Take what is there: a record that
 * `select` makes anew is never the same, and would be drawn without end.
 */
export function useSelect<Key extends string, Selected>(key: Key, select: (value: ValueOf<Key>) => Selected): Selected {
  const store = useContext(StoreContext)!;
  const last = useRef<Selected>(undefined);
  const subscribe = useCallback(
    (changed: () => void) =>
      store.listen((written) => {
        if (written === key) changed();
      }),
    [store, key],
  );
  return useSyncExternalStore(subscribe, () => {
    const selected = select(store.now()[key as keyof AppState] as ValueOf<Key>);
    if (!isSame(last.current, selected)) last.current = selected;
    return last.current as Selected;
  });
}

/** The keys whose value signals an event. */
type EventKey =
  | 'newMessage'
  | 'deletedMessage'
  | 'newDirectChatMessage'
  | 'deletedDirectChatMessage'
  | 'newReadReceipt'
  | 'lastSocketTaskUpdate'
  | 'newTask'
  | 'changedContract'
  | 'newVaultRequest';

/** Hands over each event by itself and in order, also when several arrive before the component is drawn again. */
export function useStoreEvent<Key extends EventKey>(
  key: Key,
  handler: (event: NonNullable<AppState[Key]>) => void,
): void {
  const store = useContext(StoreContext)!;
  const onEvent = useEffectEvent(handler);
  useEffect(
    () =>
      store.onValue(key, (event) => {
        // None: somebody has taken the last event out of the store.
        if (event) onEvent(event as NonNullable<AppState[Key]>);
      }),
    [store, key],
  );
}

function isSame(one: unknown, other: unknown): boolean {
  if (Object.is(one, other)) return true;
  return (
    Array.isArray(one) &&
    Array.isArray(other) &&
    one.length === other.length &&
    one.every((element, at) => Object.is(element, other[at]))
  );
}
