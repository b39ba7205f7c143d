import { useLayoutEffect, useMemo, useState, useSyncExternalStore } from 'react';
import { isEqualObject } from '#core/lib/equality.ts';

/** A record that many components read. */
export interface Shared<Value extends object> {
  /** Functions stay the same, and always do what the latest one does. */
  readonly read: <Key extends keyof Value>(key: Key) => Value[Key];
  readonly subscribe: (onChange: () => void) => () => void;
}

/** Makes a record, which may be new at each drawing, one that others can read with `useShared`. */
export function usePublished<Value extends object>(value: Value): Shared<Value> {
  const [{ shared, publish }] = useState(() => createShared(value));
  useLayoutEffect(() => publish(value));
  return shared;
}

/** The component is drawn again only when what a field of the record that it read holds has changed. */
export function useShared<Value extends object>(shared: Shared<Value>): Value {
  const reader = useMemo(() => createReader(shared), [shared]);
  return useSyncExternalStore(shared.subscribe, reader);
}

function createShared<Value extends object>(first: Value) {
  let value = first;
  const listeners = new Set<() => void>();
  const functions = new Map<keyof Value, unknown>();

  function steady(key: keyof Value): unknown {
    if (!functions.has(key)) {
      functions.set(key, (...args: readonly unknown[]) =>
        (value[key] as (...args: readonly unknown[]) => unknown)(...args),
      );
    }
    return functions.get(key);
  }

  const shared: Shared<Value> = {
    read: (key) => (typeof value[key] === 'function' ? steady(key) : value[key]) as never,
    subscribe(onChange) {
      listeners.add(onChange);
      return () => void listeners.delete(onChange);
    },
  };
  function publish(next: Value): void {
    value = next;
    for (const onChange of [...listeners]) onChange();
  }
  return { shared, publish };
}

/** Gives the same view until a field that was read from it has changed. */
function createReader<Value extends object>({ read }: Shared<Value>): () => Value {
  let seen = new Map<keyof Value, unknown>();
  let view: Value | undefined;
  const isStale = () => [...seen].some(([key, value]) => !isEqualObject(value, read(key)));

  function renew(): Value {
    const mine = new Map<keyof Value, unknown>();
    seen = mine;
    return new Proxy({} as Value, {
      get(_, name) {
        const key = name as keyof Value;
        if (!mine.has(key)) mine.set(key, read(key));
        return mine.get(key);
      },
    });
  }

  return () => (view = view && !isStale() ? view : renew());
}
