/*
 * Shows one connected calendar and removes it once the person has confirmed. The row leaves the
 * list to its parent: onRemoved has the entry dropped there, and reload asks the server again
 * where the outcome is in doubt.
 */
import { useState } from 'react';
import { explained } from '#core/api/explained.ts';
import { isStillThere } from '#core/api/isStillThere.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { repeatable } from '#core/api/repeatable.ts';
import type { CalendarConnection } from '#core/records/settings.ts';
import { disconnectCalendar } from '#core/services/calendar.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { BusyButton } from '#ui/forms/BusyButton.tsx';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';

interface CalendarRowProps {
  readonly calendar: CalendarConnection;
  /**
   * For when it is unknown whether the server has removed the calendar.
   */
  readonly reload: () => Promise<void>;
  /**
   * For when the calendar is gone, so that no new request is needed.
   */
  readonly onRemoved: () => void;
}

export function CalendarRow({ calendar: { id, email, label }, reload, onRemoved }: CalendarRowProps) {
  const [isRemoving, setIsRemoving] = useState(false);
  const removing = isRemoving ? 'Removing…' : 'Remove';

  const remove = async () => {
    const isSure = await confirmed({
      title: `Remove ${email || 'this calendar'}?`,
      message: 'Tallowmere will forget its stored tokens. You can reconnect any time.',
      confirmLabel: 'Remove',
    });
    if (!isSure) return;
    // Set only after the question, so a declined one leaves the button as it was.
    setIsRemoving(true);
    const answer = await repeatable(() => disconnectCalendar(id));
    setIsRemoving(false);
    if (isStillThere(answer)) {
      toastFailure(explained(answer), "Couldn't remove this calendar.");
      // A lost answer leaves open whether the calendar was removed, and only a new list can tell.
      // After a refusal the row is still right, so nothing is loaded.
      if (isUnanswered(answer)) void reload();
      return;
    }
    onRemoved();
    toastSuccess('Calendar removed');
  };

  return (
    <li className="flex min-h-12 items-center gap-3 border-t border-line py-2 first:-mt-2 first:border-t-0">
      <i className="tlm-dot mx-1 text-success" />
      <div className="min-w-0 flex-1 wrap-anywhere">
        <b className="font-medium">{email || '(unknown account)'}</b>
        {label && <p className="text-12 leading-[18px] text-ink-3">{label}</p>}
      </div>
      <BusyButton
        className="btn-ghost -mr-3 text-danger-ink"
        label={rowLabel(removing, email)}
        isBusy={isRemoving}
        onClick={() => void remove()}
      >
        {removing}
      </BusyButton>
    </li>
  );
}
