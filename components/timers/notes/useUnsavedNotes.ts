import { useEffect, useEffectEvent } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { Timer } from '#core/records/timer.ts';
import { getTimer } from '#core/services/timers.ts';
import { registerSender } from '#core/session/sendUnsentTexts.ts';
import { sendLeftText } from '#core/session/textLocks.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { useAppContext, useSelect } from '#core/store/useAppContext.ts';
import { useReconnect } from '#ui/hooks/useReconnect.ts';
import type { OnFailure } from '../useTimerActions.ts';
import { notePlace, timerOfPlace } from './notePlace.ts';
import { noteSaves } from './noteSaves.ts';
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
  /** Resolves to whether nothing is left to save. */
  const saveNote = async (place: string, onFailure?: OnFailure) => {
    const id = unsentTexts.now().has(place) ? timerOfPlace(place) : undefined;
    const timer = id !== undefined && (await findTimer(id));
    return timer ? save(timer, undefined, onFailure) : false;
  };
  /** For a note that nobody types on: a blank at its end goes as well. */
  const finishNote = async (place: string, onFailure?: OnFailure) => {
    const text = unsentTexts.now().get(place)?.text;
    if (await saveNote(place, onFailure)) unsentTexts.remove(place, text);
  };
  const notes = () => [...unsentTexts.now().keys()].filter((place) => timerOfPlace(place) !== undefined);
  const saveAll = async () => {
    await unsentTexts.whenRead();
    for (const place of notes()) {
      const last = noteSaves.now().get(place);
      if (last && !last.saving) void saveNote(place); // refused before
      else void sendLeftText(place, () => finishNote(place));
    }
  };

  useReconnect(() => void saveAll());
  const onStart = useEffectEvent(() => void saveAll());
  useEffect(() => {
    if (areTimersLoaded) onStart();
  }, [areTimersLoaded]);

  // What was typed for a new timer is in its note by now, which nobody leaves where the drawer was closed meanwhile.
  const isStarting = useSelect('isTimerStarting', (is) => is);
  const onStarted = useEffectEvent(() => notes().forEach((place) => void saveNote(place)));
  useEffect(() => (isStarting ? () => onStarted() : undefined), [isStarting]);

  /** Before the person signs out, from whichever window. They are asked about what stays unsaved, so no toast tells it. */
  const finishAll = useEffectEvent(() => Promise.all(notes().map((place) => finishNote(place, () => {}))));
  useEffect(() => registerSender(() => finishAll()), []);
}
