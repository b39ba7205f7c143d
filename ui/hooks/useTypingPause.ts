import { useEffect, useState } from 'react';
import { onTypingPause } from '../keyboard/onTypingPause.ts';

/** Once asked for, waits until the person pauses from typing: a dialog that opens by itself would swallow their next letters. */
export function useTypingPause(isAsked: boolean): boolean {
  const [hasPaused, setHasPaused] = useState(false);
  useEffect(() => {
    if (!isAsked) return;
    const end = onTypingPause(() => setHasPaused(true));
    return () => {
      end();
      setHasPaused(false);
    };
  }, [isAsked]);
  return isAsked && hasPaused;
}
