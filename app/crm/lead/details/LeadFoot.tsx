/*
 * Holds the actions that end the work on a lead: delete it, stop contacting them, or make a client
 * of it. Deleting and converting ask first, then mark their button as busy, call the server and
 * tell the caller or show a failure. Stopping is left to a shared helper, which gets the new
 * status.
 */
import { ChevronUp, Trash2 } from 'lucide-react';
import { useContext, useState } from 'react';
import { isStillThere } from '#core/api/isStillThere.ts';
import { findNamesake } from '#core/clients/findNamesake.ts';
import { leadTitle } from '#core/crm/leadName.ts';
import { isRemovedStatus } from '#core/crm/leadStages.ts';
import { newestLead } from '#core/crm/newestLead.ts';
import type { Lead } from '#core/records/lead.ts';
import { deleteLead } from '#core/services/leads.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { BusyButton } from '#ui/forms/BusyButton.tsx';
import { MenuButton } from '#ui/overlay/MenuButton.tsx';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { makeClientOnce, takeClientOf } from '../tools/makeClientOnce.ts';
import { stopContacting } from '../tools/stopContacting.ts';
import type { OpenLead } from '../useOpenLead.ts';

interface LeadFootProps {
  readonly open: OpenLead;
  readonly onRemoval: () => void;
  /** Called once it is deleted. */
  readonly onDeleted: () => void;
  readonly onClose: () => void;
}

/** Says that there would be two clients of one name. */
async function findNamesakeOf(lead: Lead): Promise<string | undefined> {
  // The lead at hand may be older than the stored one, so the client's id is read anew. If that
  // fails, null is passed and the search for a namesake still goes on.
  const newest = await newestLead(lead.id);
  const namesake = await findNamesake(leadTitle(lead, ''), newest.success ? newest.lead.converted_client_id : null);
  // Without a namesake this gives undefined, so there is nothing to warn of.
  return namesake && `You have a client “${namesake.name}” already. This makes a second one of the same name.`;
}

/** How working on a lead ends. */
export function LeadFoot({ open, onRemoval, onDeleted, onClose }: LeadFootProps) {
  const { lead, take } = open;
  // The assertion means that this must be drawn inside the store's provider.
  const store = useContext(StoreContext)!;
  // React calls the function passed to useState for the first value and keeps what it returns.
  // Repeated tries from this foot therefore go through the same maker; calling it in the body
  // would make a new one on each drawing.
  const [makeClient] = useState(makeClientOnce);
  // One value for both actions, so at most one button is marked as busy, and undefined means that
  // neither is.
  const [busyWith, setBusyWith] = useState<'delete' | 'convert'>();
  const title = leadTitle(lead, 'Lead');

  async function remove() {
    const isSure = await confirmed({
      title: 'Delete this lead and its history?',
      message: `“${title}” goes to “Removed”, where it can be put back.`,
    });
    if (!isSure) return;
    setBusyWith('delete');
    const answer = await deleteLead(lead.id);
    setBusyWith(undefined);
    // The answer is judged by whether the lead still exists and not by success alone, so an answer
    // that fails this check counts as deleted.
    if (isStillThere(answer)) toastFailure(answer, "Couldn't delete that");
    else onDeleted();
  }
  async function convert() {
    const isSure = await confirmed({
      title: `Convert “${title}” into a client?`,
      message: 'The lead and its history stay, linked to the new client.',
      warning: findNamesakeOf(lead),
      confirmLabel: 'Make client',
      danger: false,
    });
    if (!isSure) return;
    setBusyWith('convert');
    const { answer } = await makeClient(lead.id);
    if (!answer.success) {
      // Only a failure frees the button. After success it stays busy while the new client is
      // fetched, until the foot is closed.
      setBusyWith(undefined);
      return toastFailure(answer, "Couldn't convert that lead");
    }
    // The client exists by now. If this brings nothing, the open lead is left as it was, but
    // success is still reported and the view closes.
    const made = await takeClientOf(lead.id, store);
    if (made) take(made);
    toastSuccess(`${title} is now a client`);
    onClose();
  }

  // A lead that is already removed has no menu for stopping. The button for making a client needs
  // the status “qualified” and no client yet, so it goes away once a converted lead has been taken
  // in.
  return (
    <div className="tlm-dialog-foot items-center">
      <BusyButton
        Icon={Trash2}
        className="btn-ghost mr-auto -ml-3 text-danger-ink"
        isBusy={busyWith === 'delete'}
        onClick={() => void remove()}
      >
        Delete
      </BusyButton>
      {!isRemovedStatus(lead.status) && (
        <span ref={passFocusOn} className="contents">
          <MenuButton
            Icon={ChevronUp}
            label="Stop contacting"
            text="Stop contacting"
            className="tlm-btn btn-secondary"
            placement="top-end"
            menuClassName="tlm-menu w-70"
            entries={[
              {
                label: 'They asked me to stop',
                hint: 'Kept on record so a new enquiry is flagged',
                onPick: () => void stopContacting(open, 'do_not_contact', onRemoval),
              },
              {
                label: 'Not a good fit',
                hint: 'Your call, and you can pick it back up later',
                onPick: () => void stopContacting(open, 'unqualified', onRemoval),
              },
            ]}
          />
        </span>
      )}
      {lead.status === 'qualified' && !lead.converted_client_id && (
        <BusyButton className="btn-primary" isBusy={busyWith === 'convert'} onClick={() => void convert()}>
          Make client
        </BusyButton>
      )}
    </div>
  );
}
