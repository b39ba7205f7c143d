import { useCallback, useEffect, useRef } from 'react';

/** Gives the signal that ends what a component has offered elsewhere, such as a toast's "Undo", once it is gone. */
export function useSignalUntilLeft(): () => AbortSignal {
  const leaving = useRef<AbortController>(undefined);
  useEffect(() => {
    const left = (leaving.current = new AbortController()); // in development React runs each effect twice
    return () => left.abort();
  }, []);
  return useCallback(() => leaving.current!.signal, []);
}
