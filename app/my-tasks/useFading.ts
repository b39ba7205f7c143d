import { useCallback, useState } from 'react';

/** Milliseconds that a row takes to fade out. */
const FADING = 400;

/** Rows that are about to leave their list: they fade while `leave` waits, and until it has settled. */
export function useFading() {
  const [ids, setIds] = useState<ReadonlySet<string>>(new Set());
  const fadeOut = useCallback(async <Result>(id: string, leave: () => Promise<Result>): Promise<Result> => {
    setIds((now) => new Set(now).add(id));
    try {
      await new Promise((resolve) => setTimeout(resolve, FADING));
      return await leave();
    } finally {
      setIds((now) => new Set([...now].filter((other) => other !== id)));
    }
  }, []);
  return [ids, fadeOut] as const;
}
