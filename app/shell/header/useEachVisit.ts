import { useEffect, useEffectEvent } from 'react';
import { useLocation } from 'react-router';

/** Asks for news on every page that the person goes to, and again each `everyMs` while they stay there. */
export function useEachVisit(ask: (isAgain: boolean) => void, everyMs: number, isWanted = true): void {
  const onAsk = useEffectEvent(ask);
  const { pathname } = useLocation();
  useEffect(() => {
    if (!isWanted) return;
    onAsk(false);
    const timer = setInterval(() => onAsk(true), everyMs);
    return () => clearInterval(timer);
  }, [pathname, everyMs, isWanted]);
}
