import { useMemo } from 'react';
import type { Timer } from '#core/records/timer.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { type TimerChanges, useTimerActions } from '../useTimerActions.ts';
import { noteChanges } from './noteChanges.ts';
import { type NoteDraft, noteDrafts, withNewLines } from './noteDrafts.ts';
import { noteText } from './noteText.ts';

/** What a request changes besides the note, on the timer as it stands by then. */
type OtherChanges = (stored: Timer) => Partial<Timer>;

const draftOf = ({ id }: Pick<Timer, 'id'>) => noteDrafts.now().get(String(id));
const keep = ({ id }: Pick<Timer, 'id'>, draft: NoteDraft | undefined) => noteDrafts.set([String(id), draft]);

/** Takes what is typed into a timer's note to the server. Who calls it is not drawn again by typing. */
export function useTimerNote() {
  const { getItem } = useAppContext();
  const actions = useTimerActions();
  return useMemo(() => {
    const type = (timer: Timer, text: string) =>
      keep(timer, { text, from: noteText(timer.notes), sent: draftOf(timer)?.sent });

    /** Sends a request that takes along what is typed by then. It is forgotten once it is stored. */
    const carry = async (
      timer: Timer,
      send: (changes: TimerChanges) => Promise<Timer | undefined>,
      others?: OtherChanges,
    ): Promise<Timer | undefined> => {
      let sent: NoteDraft | undefined;
      const answer = await send((stored) => {
        sent = draftOf(timer);
        if (!sent || isStored(sent, stored)) return { ...others?.(stored) };
        const text = withNewLines(sent, noteText(stored.notes)).trimEnd();
        const changes = noteChanges(stored, text, getItem('projects'));
        sent = { ...sent, sent: changes.notes ?? text };
        keep(timer, sent);
        return { ...changes, ...others?.(stored) };
      });
      if (answer && sent && draftOf(timer) === sent) keep(timer, blanksAfter(sent.text, noteText(answer.notes)));
      return answer;
    };

    /** Resolves to whether nothing is left to save. */
    const save = (timer: Timer, others?: OtherChanges): Promise<boolean> => {
      const typed = draftOf(timer);
      if (typed?.saving) return typed.saving;
      // What was sent may still be on its way, and has to be followed by what was typed since.
      const isDone = !typed || (typed.sent === undefined && isStored(typed, timer));
      if (isDone && !others) {
        keep(timer, undefined);
        return Promise.resolve(true);
      }
      const saving = carry(timer, (changes) => actions.save(timer, changes, "Couldn't save the note."), others).then(
        (saved) => {
          const left = draftOf(timer);
          if (!saved && left?.saving === saving) {
            keep(timer, isStored(left, timer) ? undefined : { ...left, saving: undefined, hasFailed: true });
          }
          return saved !== undefined;
        },
      );
      if (typed) keep(timer, { ...typed, saving, hasFailed: false });
      return saving;
    };

    /** Saves the note without the code that was typed to move the timer, and moves it. */
    const link = async (timer: Timer, text: string, others: OtherChanges) => {
      const coded = draftOf(timer);
      type(timer, text);
      const isSaved = await save(timer, others);
      const hasTypedOn = (draftOf(timer)?.text ?? text) !== text;
      if (!isSaved && !hasTypedOn) keep(timer, coded && { ...coded, hasFailed: true });
    };

    return { type, carry, save, link };
  }, [getItem, actions]);
}

function isStored(draft: NoteDraft, { notes }: Pick<Timer, 'notes'>): boolean {
  const stored = noteText(notes);
  return withNewLines(draft, stored).trimEnd() === stored.trimEnd();
}

/** Who pauses after a blank types on after it, though it is not stored. */
function blanksAfter(text: string, stored: string): NoteDraft | undefined {
  return text !== stored && text.trimEnd() === stored ? { text, from: stored } : undefined;
}
