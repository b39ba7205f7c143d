import { useEffect, useState } from 'react';

/** Whether a value has changed in the last moment, so that it may change again: for what follows a burst of changes once. */
export function useIsSettling(value: string, ms: number): boolean {
  const [settled, setSettled] = useState(value);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(value), ms);
    return () => clearTimeout(timer);
  }, [value, ms]);
  return value !== settled;
}
