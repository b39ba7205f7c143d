import { useCallback, useEffect, useRef, useState } from 'react';
import type { OwnerSummary } from '#core/records/ownerSummary.ts';
import { getOwnerSummary } from '#core/services/home.ts';
import { isOwner } from '#core/session/role.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { readSession } from '#core/session/session.ts';

const RELOAD_EVERY_MS = 180_000;
const FRESH_FOR_MS = 30_000;
const FIRST_PICTURE_WAITS_MS = 150;

type Answer = Awaited<ReturnType<typeof getOwnerSummary>>;

/** The answer to the request that left with this code; the page takes it once. */
let first: Answer | undefined;
registerPersonalState(() => void (first = undefined));

/** A quick answer is part of the page's first picture: drawing the page twice takes longer than the server. */
export const firstAnswer = isOwner(readSession())
  ? Promise.race([
      getOwnerSummary().then((answer) => void (first = answer)),
      new Promise((resolve) => setTimeout(resolve, FIRST_PICTURE_WAITS_MS)),
    ])
  : undefined;

/** Loads the summary, when the person may have it, and keeps it fresh while the page is in view. */
export function useOwnerSummary(isAllowed: boolean) {
  const [summary, setSummary] = useState<OwnerSummary | undefined>(() => (first?.success ? first : undefined));
  const [isLoading, setIsLoading] = useState(summary === undefined);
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
    } else if (tellsFailure && !answer.senderGone) {
      setError(answer.message || "Couldn't load your home.");
    }
    setIsLoading(false);
  }, []);

  const load = useCallback(
    (tellsFailure: boolean) => {
      const answer = first ? Promise.resolve(first) : getOwnerSummary();
      first = undefined;
      return answer.then((arrived) => take(arrived, tellsFailure));
    },
    [take],
  );
  useEffect(() => {
    if (!isAllowed) return;
    const reloadOld = () => {
      if (!document.hidden && Date.now() - answeredAt.current >= FRESH_FOR_MS) void load(false);
    };
    void load(true);
    const timer = setInterval(reloadOld, RELOAD_EVERY_MS);
    window.addEventListener('focus', reloadOld);
    document.addEventListener('visibilitychange', reloadOld);
    return () => {
      clearInterval(timer);
      window.removeEventListener('focus', reloadOld);
      document.removeEventListener('visibilitychange', reloadOld);
    };
  }, [isAllowed, load]);

  return {
    summary,
    isLoading: isAllowed && isLoading,
    isRefused: !isAllowed || isRefused,
    error,
    refresh: () => load(true),
  };
}
