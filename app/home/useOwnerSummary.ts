import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { present } from '#core/lib/clock.ts';
import type { OwnerSummary } from '#core/records/ownerSummary.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { askForSummary, forgetFirstSummary, readFirstSummary } from './firstSummary.ts';

const RELOAD_EVERY_MS = 180_000;
const FRESH_FOR_MS = 30_000;

interface Found {
  readonly summary?: OwnerSummary;
  /** The server says that the page is not for this person. */
  readonly isRefused?: boolean;
}

/** Loads the summary, when the person may have it, and keeps it fresh while the page is in view. */
export function useOwnerSummary(isAllowed: boolean) {
  const [early] = useState(readFirstSummary);
  const { data, isLoading, failure, reload } = useRequest(
    isAllowed ? 'summary' : undefined,
    async (signal) => toFound(await askForSummary(signal)),
    early && { success: true, summary: early },
  );
  /** Else it was loaded by itself, and then a failure says nothing to somebody who has a summary. */
  const [isAskedFor, setIsAskedFor] = useState(true);
  const load = (isWish: boolean) => {
    setIsAskedFor(isWish);
    return reload();
  };

  useEffect(() => {
    if (early) forgetFirstSummary();
  }, [early]);

  const answeredAt = useRef(0);
  useEffect(() => {
    if (data) answeredAt.current = present();
  }, [data]);
  const reloadOld = () => {
    if (!document.hidden && present() - answeredAt.current >= FRESH_FOR_MS) void load(false);
  };
  useRefetchOnReturn(reloadOld, { minHiddenTime: 0, enabled: isAllowed });
  const onTime = useEffectEvent(reloadOld);
  useEffect(() => {
    if (!isAllowed) return;
    const timer = setInterval(() => onTime(), RELOAD_EVERY_MS);
    return () => clearInterval(timer);
  }, [isAllowed]);

  return {
    summary: data?.summary,
    isLoading: isAllowed && isLoading,
    isRefused: !isAllowed || data?.isRefused === true,
    error: isAskedFor || !data ? failure : undefined,
    refresh: () => load(true),
  };
}

function toFound(answer: ServiceResult<OwnerSummary>): ServiceResult<Found> {
  if (answer.success) return { success: true, summary: answer };
  const { status, message = '' } = answer;
  if (status === 403 || /admin only/i.test(message)) return { success: true, isRefused: true };
  return { ...answer, message: message || "Couldn't load your home." };
}
