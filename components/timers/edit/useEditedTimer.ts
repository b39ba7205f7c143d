import { useEffect, useState } from 'react';
import { isEqualObject } from '#core/lib/equality.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Timer } from '#core/records/timer.ts';
import { getTimer } from '#core/services/timers.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { type TimerChanges, useTimerActions } from '../useTimerActions.ts';
import { timerChanges, type TimerFields, toTimerFields } from './timerFields.ts';

interface Loaded {
  readonly timer: Timer;
  /** The fields as they were filled. */
  readonly shown: TimerFields;
  /** The store's record at that time. */
  readonly stored: Timer | undefined;
}

/** A timer fetched for its form, and what the person makes of it there. */
export function useEditedTimer(id: Timer['id']) {
  const { getCurrentContext } = useAppContext();
  const { save } = useTimerActions();
  const [loaded, setLoaded] = useState<Loaded>();
  const [fields, setFields] = useState<TimerFields>();
  const [failure, setFailure] = useState<string>();
  const [attempt, setAttempt] = useState(1);

  useEffect(() => {
    let isLate = false;
    const load = async () => {
      const stored = (await getCurrentContext('timers')).find((timer) => sameId(timer.id, id));
      const answer = await getTimer(id);
      if (isLate) return;
      if (!answer.success) return setFailure(answer.message || "The timer couldn't be loaded.");
      const { success: _success, message: _message, ...timer } = answer;
      const shown = toTimerFields(timer);
      setLoaded({ timer, shown, stored });
      setFields(shown);
    };
    void load();
    return () => {
      isLate = true;
    };
  }, [getCurrentContext, id, attempt]);

  return {
    loaded,
    fields,
    failure,
    retry() {
      setFailure(undefined);
      setAttempt(attempt + 1);
    },
    change: (changes: Partial<TimerFields>) => setFields((now) => now && { ...now, ...changes }),
    isChanged: !isEqualObject(fields, loaded?.shown),
    /** Resolves to the saved timer, or to nothing after a failure that was told. */
    async save() {
      if (!loaded || !fields) return undefined;
      const { timer, shown } = loaded;
      const changes = timerChanges(fields, shown);
      const onTop: TimerChanges = (stored) => {
        if (stored === loaded.stored) return { ...timer, ...changes };
        // What reached the store since the timer was fetched is newer, above all time and notes.
        const hasStopped = timer.status === 'running' && stored.status !== 'running';
        if (changes.duration === undefined || !hasStopped) return changes;
        // The time typed for a running timer is that before its last start: what the stop has added stays.
        return { ...changes, duration: changes.duration + stored.duration - timer.duration };
      };
      return save(timer, onTop, 'Save failed');
    },
  };
}
