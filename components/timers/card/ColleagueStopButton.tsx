/*
 * Stops a colleague's timer after a confirmation that names the colleague and the time so far.
 * `ActionButton` awaits `ask`, so the button is busy from the opening of the dialog until the stop
 * is through or the person declines.
 */
import { Square } from 'lucide-react';
import { present } from '#core/lib/clock.ts';
import { timeToString } from '#core/lib/durations.ts';
import type { Timer } from '#core/records/timer.ts';
import { secondsOn } from '#core/timers/secondsOn.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { useColleague } from '../../people/useColleague.ts';
import { useTimerNote } from '../notes/useTimerNote.ts';
import { timerSubject } from '../timerSubject.ts';
import { useTimerActions } from '../useTimerActions.ts';
import { ActionButton } from './ActionButton.tsx';

/** Ends the time of a colleague who has forgotten it. Their files are on their own machine, and are left alone. */
export function ColleagueStopButton({ timer }: { readonly timer: Timer }) {
  const { stop } = useTimerActions();
  const { carry } = useTimerNote();
  const name = useColleague(timer.company_user_id)?.name || 'somebody else';
  const subject = timerSubject(timer);

  const ask = async () => {
    // The time is worked out once, when the dialog is opened, and doesn't move on while it is
    // read.
    const isMeant = await confirmed({
      title: `Stop the timer of ${name}?`,
      message: `It has ${timeToString(secondsOn(timer, present()))} h${subject ? ` on “${subject}”` : ''}. Only ${name} can start it again.`,
      confirmLabel: 'Stop timer',
    });
    // `carry` supplies the changes that `stop` sends along, so the stop has to run inside its
    // callback.
    if (isMeant) await carry(timer, (changes) => stop(timer, changes));
  };
  return <ActionButton Icon={Square} text="Stop" subject={subject} run={ask} />;
}
