/*
 * Deletes an offering and offers an undo that creates it again. The server gives the new one its
 * own id, so it is recognised by its terms and by an id that wasn't listed before the removal.
 * That lets an undo be repeated without making a second copy.
 */
import { isStillThere } from '#core/api/isStillThere.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import { raisePageEvent } from '#core/navigation/pageEvents.ts';
import type { Offering } from '#core/records/contract.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { createOffering, deleteOffering, listOfferings, updateOffering } from '#core/services/offerings.ts';
import { offerUndoUntilDone } from '#ui/toasts/offerUndoUntilDone.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';

/** Removes an offering for good, which can be taken back. `listed` are all that there are. */
export async function removeWithUndo(offering: Offering, listed: readonly Offering[]): Promise<void> {
  const answer = await holdWindowFor(deleteOffering(offering.id));
  if (isStillThere(answer)) toastFailure(answer, "Couldn't remove that.");
  else offerUndo(offering, new Set(listed.filter((other) => other !== offering).map(({ id }) => id)));
}

/**
 * `known` leaves out the removed offering's own id, because the server may give that id out again.
 */
function offerUndo(offering: Offering, known: ReadonlySet<Offering['id']>): void {
  const undo = async () => {
    const answer = await makeAgain(offering, known);
    // Raised after a failure too, since part of the work may be done.
    raisePageEvent('offeringsChanged');
    return answer;
  };
  offerUndoUntilDone({ message: 'Removed.', undo, failureText: "Couldn't bring that offering back." });
}

/** As it was, under another id. What an earlier try has done of that is found first. */
async function makeAgain(offering: Offering, known: ReadonlySet<Offering['id']>): Promise<ServiceResult<object>> {
  // Neither the id nor the status is part of the comparison: a copy starts out active even if the
  // removed one was archived.
  const { id: _, status, ...terms } = offering;
  const find = async () => {
    const answer = await listOfferings({ includeArchived: true });
    if (!answer.success) return answer;
    const isAgain = ({ id, status: _status, ...others }: Offering) => !known.has(id) && isEqualObject(others, terms);
    return { success: true, made: answer.offerings.find(isAgain) } as const;
  };
  let found = await find();
  if (found.success && !found.made) {
    const created = await createOffering(terms);
    if (!created.success) return created;
    // Looked up again to learn the id that the update below needs.
    found = await find();
  }
  if (!found.success || !found.made || found.made.status === status) return found;
  // An archived offering comes back active, so it is archived again here.
  return updateOffering(found.made.id, { status });
}
