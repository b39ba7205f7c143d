import { useCallback, useEffect, useRef, useState } from 'react';
import type { OwnerSummary } from '#core/records/ownerSummary.ts';
import { getOwnerSummary } from '#core/services/home.ts';
import { takeFirstSummary } from './firstSummary.ts';

const RELOAD_EVERY_MS = 180_000;
const FRESH_FOR_MS = 30_000;

type Answer = Awaited<ReturnType<typeof getOwnerSummary>>;

/** Loads the summary, when the person may have it, and keeps it fresh while the page is in view. */
export function useOwnerSummary(isAllowed: boolean) {
  const [early] = useState(takeFirstSummary);
  const [summary, setSummary] = useState<OwnerSummary | undefined>(early?.success ? early : undefined);
  const [isLoading, setIsLoading] = useState(!early?.success);
  const [isRefused, setIsRefused] = useState(false);
  const [error, setError] = useState<string>();
  const answeredAt = useRef(0);

  const take = useCallback((answer: Answer, tellsFailure: boolean) => {
    if (answer.success || answer.status) answeredAt.current = Date.now();
    if (answer.success) {
      setSummary(answer);
      setIsRefused(false);
      setError(undefined);
    } else if (answer.status === 403 || /admin only/i.test(answer.message ?? '')) {
      setIsRefused(true);
    } else if (tellsFailure && !answer.signedOut) {
      setError(answer.message || "Couldn't load your home.");
    }
    setIsLoading(false);
  }, []);

  const load = useCallback(
    (tellsFailure: boolean) => getOwnerSummary().then((answer) => take(answer, tellsFailure)),
    [take],
  );
  useEffect(() => {
    if (!isAllowed) return;
    const reloadOld = () => {
      if (!document.hidden && Date.now() - answeredAt.current >= FRESH_FOR_MS) void load(false);
    };
    if (early?.success) answeredAt.current = Date.now();
    else void load(true);
    const timer = setInterval(reloadOld, RELOAD_EVERY_MS);
    window.addEventListener('focus', reloadOld);
    document.addEventListener('visibilitychange', reloadOld);
    return () => {
      clearInterval(timer);
      window.removeEventListener('focus', reloadOld);
      document.removeEventListener('visibilitychange', reloadOld);
    };
  }, [isAllowed, early, load]);

  return {
    summary,
    isLoading: isAllowed && isLoading,
    isRefused: !isAllowed || isRefused,
    error,
    refresh: () => load(true),
  };
}
