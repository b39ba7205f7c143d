import { useMemo } from 'react';
import type { CallAidMark, Lead } from '#core/records/lead.ts';
import { markCallAidEntry } from '#core/services/callAid.ts';
import { Edits } from '#core/store/edits.ts';
import { useEdited } from '#core/store/useEdited.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import type { LeadCallAid } from './useLeadCallAid.ts';

interface Marked {
  readonly mark: CallAidMark | undefined;
}

const markEdits = new Edits<Marked>('mark of the call aid');

/** The same mark again takes it away, here as on the server: a press that is refused changes what the next one has done. */
const press =
  (pressed: CallAidMark) =>
  (now: Marked): Marked => ({ mark: now.mark === pressed ? undefined : pressed });

/** How an entry went down on the call with a lead, and what marks it. */
export function useEntryMark(leadId: Lead['id'], entryId: number, request: LeadCallAid['request']) {
  const id = `${leadId} ${entryId}`;
  const stored = request.data?.marks?.[entryId];
  const { mark } = useEdited<Marked, Marked>(
    markEdits,
    id,
    useMemo(() => ({ mark: stored }), [stored]),
  );

  async function markAs(pressed: CallAidMark) {
    const answer = await markEdits.addEdit(id, press(pressed)).save(
      () => markCallAidEntry(leadId, entryId, pressed),
      () =>
        request.change((now) => {
          const { mark: next } = press(pressed)({ mark: now.marks?.[entryId] });
          const { [entryId]: _, ...others } = now.marks ?? {};
          return { ...now, marks: next ? { ...others, [entryId]: next } : others };
        }),
    );
    if (!answer.success) toastFailure(answer, "Couldn't save that");
  }

  return { mark, markAs };
}
