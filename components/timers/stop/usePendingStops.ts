import { useEffect, useEffectEvent } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { useAppContext, useSelect } from '#core/store/useAppContext.ts';
import { pendingStops } from './pendingStops.ts';
import { useStopAtOnce } from './useStopAtOnce.ts';
import { useStopTimer } from './useStopTimer.ts';

/** Stops the timers that somebody has stopped on a page that was left before the server knew. */
export function usePendingStops(): void {
  const { getCurrentContext } = useAppContext();
  const stop = useStopTimer();
  const stopAtOnce = useStopAtOnce();
  const areTimersLoaded = useSelect('isTimersInitialLoading', (isLoading) => !isLoading);

  const finishAll = useEffectEvent(() =>
    pendingStops.takeLeft(async (id) => {
      const timer = (await getCurrentContext('timers')).find((known) => sameId(known.id, id));
      const kept = timer && pendingStops.of(timer);
      if (kept) await (kept.isAtOnce ? stopAtOnce(timer) : stop(timer, kept));
      else pendingStops.remove({ id });
    }),
  );
  useEffect(() => {
    if (areTimersLoaded) void finishAll();
  }, [areTimersLoaded]);
}
