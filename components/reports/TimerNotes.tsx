import type { Timer } from '#core/records/timer.ts';
import { FormattedNote } from '../timers/notes/FormattedNote.tsx';

/** What the person wrote about a timer, and below it what its invoice says. */
export function TimerNotes({ timer: { notes, invoice_notes } }: { readonly timer: Timer }) {
  if (!notes && !invoice_notes) return null;
  return (
    <>
      <FormattedNote note={notes} />
      <FormattedNote note={invoice_notes} />
    </>
  );
}
