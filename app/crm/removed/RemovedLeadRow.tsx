/*
 * Draws one row of the removed leads, with the reason, the day of removal and, depending on
 * `can_restore`, either a button that puts the lead back or a note that it is left alone. The row
 * changes no data itself: opening and restoring are handed to its callbacks.
 */
import { Ban } from 'lucide-react';
import { useTransition } from 'react';
import { readInstant } from '#core/lib/time.ts';
import type { RemovedLead } from '#core/records/lead.ts';
import { BusyButton } from '#ui/forms/BusyButton.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { reasonOf } from './removedReasons.ts';

interface RemovedLeadRowProps {
  readonly lead: RemovedLead;
  readonly onOpen: () => void;
  /**
   * Has to settle only when the restoring is over, as the button stays busy until then. It should
   * deal with refusals itself, since React passes an error thrown in a transition to the nearest
   * error boundary.
   */
  readonly onRestore: () => Promise<void>;
}

/**
 * A missing name reads 'Unnamed lead' and a missing company takes no line. Without a readable date
 * the cell stays, though blank, so the columns keep their places.
 */
export function RemovedLeadRow({ lead, onOpen, onRestore }: RemovedLeadRowProps) {
  const [isBusy, startRestoring] = useTransition();
  // The hint explains the badge and, where the lead can't be restored, the note in place of the
  // button.
  const { label, hint } = reasonOf(lead);
  return (
    <div className="tlm-row grid! min-h-14! grid-cols-[minmax(0,1fr)_auto] gap-x-3! gap-y-1.5! px-4! @3xl:grid-cols-[minmax(0,272px)_184px_minmax(0,1fr)_auto] @3xl:gap-x-5!">
      <button type="button" className="min-w-0 text-left" onClick={onOpen}>
        <b className="block truncate text-14 leading-5 font-semibold">{lead.name || 'Unnamed lead'}</b>
        {lead.company_name && <span className="block truncate text-12 leading-4 text-ink-3">{lead.company_name}</span>}
      </button>
      <HoverTooltip text={hint} className="flex justify-self-start @max-3xl:order-1">
        <span className="tlm-badge">{label}</span>
      </HoverTooltip>
      <span className="text-12 text-ink-3 @max-3xl:order-1 @max-3xl:justify-self-end">
        {readInstant(lead.removed_at)?.format('MMM D, YYYY')}
      </span>
      {lead.can_restore ? (
        <BusyButton
          className="btn-secondary justify-self-end"
          isBusy={isBusy}
          onClick={() => startRestoring(onRestore)}
        >
          {isBusy ? 'Putting back…' : 'Put back'}
        </BusyButton>
      ) : (
        <HoverTooltip text={hint} className="flex items-center gap-1.5 justify-self-end text-12 text-ink-3 @3xl:pr-3">
          <Ban className="tlm-i tlm-i-14" />
          Left alone
        </HoverTooltip>
      )}
    </div>
  );
}
