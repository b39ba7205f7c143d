import { useEffect, useState } from 'react';

const PAUSE_MS = 1000;

/** Once asked for, waits until the person pauses from typing: a dialog that opens by itself would swallow their next letters. */
export function useTypingPause(isAsked: boolean): boolean {
  const [hasPaused, setHasPaused] = useState(false);
  useEffect(() => {
    if (!isAsked) return;
    let waiting: ReturnType<typeof setTimeout>;
    const wait = () => {
      clearTimeout(waiting);
      waiting = setTimeout(() => setHasPaused(true), PAUSE_MS);
    };
    wait();
    window.addEventListener('keydown', wait, true);
    return () => {
      clearTimeout(waiting);
      window.removeEventListener('keydown', wait, true);
      setHasPaused(false);
    };
  }, [isAsked]);
  return isAsked && hasPaused;
}
