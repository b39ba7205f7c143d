import { useEffect, useEffectEvent } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { Timer } from '#core/records/timer.ts';
import { getTimer } from '#core/services/timers.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { useAppContext, useSelect } from '#core/store/useAppContext.ts';
import { useReconnect } from '#ui/hooks/useReconnect.ts';
import { notePlace, timerOfPlace } from './notePlace.ts';
import { noteSaves } from './noteSaves.ts';
import { saveLeftNote } from './noteWriters.ts';
import { useTimerNote } from './useTimerNote.ts';

/**
 * Saves what was typed into timers' notes and could not be saved: at the start, what a closed program has left, and as
 * soon as the server can be reached again. The drawer need not be open.
 */
export function useUnsavedNotes(): void {
  const { getCurrentContext } = useAppContext();
  const { save } = useTimerNote();
  const areTimersLoaded = useSelect('isTimersInitialLoading', (isLoading) => !isLoading);

  const findTimer = async (id: Timer['id']): Promise<Timer | undefined> => {
    const known = (await getCurrentContext('timers')).find((timer) => sameId(timer.id, id));
    if (known) return known;
    const answer = await getTimer(id); // of an earlier day
    if (answer.success) return answer;
    if (answer.status === 404) unsentTexts.remove(notePlace(id));
    return undefined;
  };
  const saveAll = async () => {
    await unsentTexts.whenRead();
    for (const place of unsentTexts.now().keys()) {
      const id = timerOfPlace(place);
      if (id === undefined) continue;
      const saveNote = async () => {
        const timer = unsentTexts.now().has(place) && (await findTimer(id));
        if (timer) await save(timer);
      };
      const last = noteSaves.now().get(place);
      if (last && !last.saving) void saveNote(); // refused before
      else void saveLeftNote(place, saveNote);
    }
  };

  useReconnect(() => void saveAll());
  const onStart = useEffectEvent(() => void saveAll());
  useEffect(() => {
    if (areTimersLoaded) onStart();
  }, [areTimersLoaded]);
}
