import { useEffect, useRef, useState } from 'react';
import { startStopwatch } from '#core/lib/clock.ts';

/** Milliseconds in which somebody goes on choosing. */
const PAUSE = 500;

/**
 * A choice once it has settled, so that quick changes send one request. It doesn't wait at first, nor after what was typed,
 * which had its pause already.
 */
export function useSettled(choice: string, isTyping: boolean) {
  const [settled, setSettled] = useState({ choice, times: 0 });
  const sinceClick = useRef<() => number>(undefined);
  const isSettled = settled.choice === choice;
  useEffect(() => {
    if (isSettled || isTyping) return;
    const settle = () => setSettled(({ times }) => ({ choice, times: times + 1 }));
    const timer = setTimeout(settle, PAUSE - (sinceClick.current?.() ?? PAUSE));
    return () => clearTimeout(timer);
  }, [choice, isSettled, isTyping]);
  return {
    isSettled,
    /** How often it has changed: what was chosen before may have another answer by now. */
    times: settled.times,
    /** To be called with each click that changes it. */
    noteClick: () => void (sinceClick.current = startStopwatch()),
  };
}
