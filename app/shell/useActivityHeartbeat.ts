import { useEffect, useRef } from 'react';
import { startStopwatch } from '#core/lib/clock.ts';
import { sendHeartbeat } from '#core/services/presence.ts';

const PAUSE_MS = 60_000;
const SIGNS_OF_LIFE = ['pointerdown', 'keydown', 'scroll', 'focus'] as const;

/** Tells the server that the person is active, at most once a minute and only while they see the page. */
export function useActivityHeartbeat(isEnabled: boolean): void {
  const sinceLastBeat = useRef(() => Infinity);
  useEffect(() => {
    if (!isEnabled) return;
    function beat(): void {
      if (document.visibilityState !== 'visible' || sinceLastBeat.current() < PAUSE_MS) return;
      sinceLastBeat.current = startStopwatch();
      void sendHeartbeat();
    }
    beat();
    // In the capture phase, since scroll events of lists inside the page do not bubble.
    const passively = { passive: true, capture: true };
    for (const sign of SIGNS_OF_LIFE) window.addEventListener(sign, beat, passively);
    document.addEventListener('visibilitychange', beat);
    return () => {
      for (const sign of SIGNS_OF_LIFE) window.removeEventListener(sign, beat, passively);
      document.removeEventListener('visibilitychange', beat);
    };
  }, [isEnabled]);
}
