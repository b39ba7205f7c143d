import { useCallback, useEffect, useState } from 'react';
import { isEqualObject } from '#core/lib/equality.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Timer } from '#core/records/timer.ts';
import { getTimer } from '#core/services/timers.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import type { Refusal } from '#ui/forms/refusal.ts';
import { useLatest } from '#ui/hooks/useLatest.ts';
import { findFaults } from '../form/timerFaults.ts';
import { useTimerActions } from '../useTimerActions.ts';
import { asOfNow, type FetchedTimer, secondsAdded } from './fetchedTimer.ts';
import { timerChanges, type TimerFields, toTimerFields } from './timerFields.ts';

interface Loaded extends FetchedTimer {
  /** The fields as they were filled. */
  readonly shown: TimerFields;
}

/** A timer fetched for its form, and what the person makes of it there. */
export function useEditedTimer(id: Timer['id'], onSaved: (timer: Timer) => void) {
  const { getCurrentContext } = useAppContext();
  const { save } = useTimerActions();
  const begin = useLatest();
  const [loaded, setLoaded] = useState<Loaded>();
  const [fields, setFields] = useState<TimerFields>();
  const [failure, setFailure] = useState<string>();

  const load = useCallback(() => {
    const isLatest = begin();
    void Promise.all([getTimer(id), getCurrentContext('timers')]).then(([answer, timers]) => {
      if (!isLatest()) return;
      if (!answer.success) return setFailure(answer.message || "The timer couldn't be loaded.");
      const { success: _success, message: _message, ...timer } = answer;
      const shown = toTimerFields(timer);
      setLoaded({ timer, shown, stored: timers.find((one) => sameId(one.id, id)) });
      setFields(shown);
    });
  }, [begin, getCurrentContext, id]);
  useEffect(load, [load]);

  return {
    loaded,
    fields,
    failure,
    retry() {
      setFailure(undefined);
      load();
    },
    change: (changes: Partial<TimerFields>) => setFields((now) => now && { ...now, ...changes }),
    isChanged: !isEqualObject(fields, loaded?.shown),
    async save(): Promise<Refusal | undefined> {
      if (!loaded || !fields) return undefined;
      const errors = findFaults(fields, loaded.shown);
      if (errors) return { errors };
      const changes = timerChanges(fields, loaded.shown);
      const onTop = (stored: Timer) => {
        const now = asOfNow(loaded, stored);
        const duration = changes.duration === undefined ? now.duration : changes.duration + secondsAdded(loaded, now);
        return { ...now, ...changes, duration };
      };
      let refusal: Refusal | undefined;
      const saved = await save(loaded.timer, onTop, undefined, (answer) => (refusal = answer));
      if (saved) onSaved(saved);
      return refusal;
    },
  };
}
