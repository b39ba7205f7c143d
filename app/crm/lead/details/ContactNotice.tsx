/*
 * Shows at most one notice: that the lead was removed from contact, or else the warning about
 * contacting them. Each offers its ways out, and the riskier ones ask first. Every change goes
 * through the open lead, and the caller hears of it when the status has changed.
 */
import { isRemovedStatus } from '#core/crm/leadStages.ts';
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';
import type { Cadence } from '#core/records/lead.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { stopContacting } from '../tools/stopContacting.ts';
import type { OpenLead } from '../useOpenLead.ts';
import { LeadNotice } from './LeadNotice.tsx';

interface ContactNoticeProps {
  readonly open: OpenLead;
  readonly sequences: readonly Cadence[];
  readonly onRemoval: () => void;
}

/** What to know before anybody contacts the lead. */
export function ContactNotice({ open, sequences, onRemoval }: ContactNoticeProps) {
  const { lead, change } = open;
  const { status } = lead;
  // A missing warning becomes empty text, which draws no notice further down. The cleaned text is
  // used in both the notice and the question.
  const contact_warning = withoutDirectionMarks(lead.contact_warning ?? ''); // it names a stranger

  async function dismiss() {
    // Undefined when the lead has no sequence or the list lacks it; the question then leaves out
    // the part about automatic emails.
    const isMailed = sequences.find(({ id }) => id === lead.cadence_id)?.sends_automatically;
    const isSure = await confirmed({
      title: 'Dismiss this warning?',
      message: `“${contact_warning}” Nobody will see it again${isMailed ? ', and their sequence emails them on its own' : ''}.`,
      confirmLabel: 'Dismiss',
    });
    if (isSure) await change({ dismiss_contact_warning: true }, "Couldn't update that");
  }
  async function resume() {
    // Only somebody who asked not to be contacted needs a second thought. A lead marked as not a
    // good fit skips the question and is resumed at once.
    const isSure =
      status !== 'do_not_contact' ||
      (await confirmed({
        title: 'Contact them again?',
        message: 'They asked not to be contacted. Go on only if they have changed their mind.',
        confirmLabel: 'Resume',
        danger: false,
      }));
    if (!isSure) return;
    // The callback runs on the way back too, not just on removal, and only if the change went
    // through.
    if (await change({ status: 'lead' }, "Couldn't update that")) onRemoval();
  }

  // Comes before the warning, so a removed lead that also has one shows just this notice. The two
  // keys differ, so React mounts a new notice when one takes the place of the other.
  if (isRemovedStatus(status)) {
    return (
      <LeadNotice
        key="removed"
        text={
          status === 'do_not_contact'
            ? 'They asked not to be contacted. They stay on record so a new enquiry from them is flagged.'
            : 'Marked not a good fit. No follow-ups are due.'
        }
      >
        <button type="button" className="tlm-btn btn-secondary btn-sm" onClick={() => void resume()}>
          Resume
        </button>
      </LeadNotice>
    );
  }
  if (!contact_warning) return null;
  return (
    <LeadNotice key="warning" isWarning text={contact_warning}>
      <button
        type="button"
        className="tlm-btn btn-secondary btn-sm"
        onClick={() => void stopContacting(open, 'do_not_contact', onRemoval)}
      >
        Stop contacting them
      </button>
      <button type="button" className="tlm-btn btn-ghost btn-sm" onClick={() => void dismiss()}>
        It's fine, dismiss
      </button>
    </LeadNotice>
  );
}
