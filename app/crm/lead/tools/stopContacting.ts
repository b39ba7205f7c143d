/*
 * Saves one of two statuses for a lead, then offers to undo that. If the change isn't saved,
 * nothing else happens.
 */
import type { Lead } from '#core/records/lead.ts';
import { offerUndoUntilDone } from '#ui/toasts/offerUndoUntilDone.ts';
import type { OpenLead } from '../useOpenLead.ts';
import { undoStop } from './undoStop.ts';

const MESSAGES = {
  do_not_contact: "Marked do-not-contact. They won't come up again.",
  unqualified: 'Marked not a good fit.',
} satisfies Partial<Record<Lead['status'], string>>;

/** Takes a lead off the list, which can be undone. `onRemoval` is called after either. */
export async function stopContacting(
  { lead, change }: OpenLead,
  status: keyof typeof MESSAGES,
  onRemoval: () => void,
): Promise<void> {
  if (!(await change({ status, dismiss_contact_warning: true }, "Couldn't update that"))) return;
  onRemoval();
  // `lead` is from before the change, so it still holds the earlier status and sequence.
  const undo = undoStop(lead, status);
  offerUndoUntilDone({
    message: MESSAGES[status],
    undo: async () => {
      const answer = await undo();
      // Called even if the undo failed, since it may have brought back the status before failing
      // at the sequence.
      onRemoval();
      return answer;
    },
    failureText: "Couldn't bring them back.",
  });
}
