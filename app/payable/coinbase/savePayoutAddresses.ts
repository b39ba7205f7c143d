/*
 * Merges an edit of one worker's payout addresses into the list as it stands now, sends the merged
 * list, and reports one of three outcomes. The list is loaded afresh and the edit laid over it;
 * any note, be it a row error or a conflict, ends the save before anything is sent. After an
 * update that got no answer, a second load decides whether it arrived.
 */
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { PayoutWorker } from '#core/records/coinbase.ts';
import type { ServiceFailure, ServiceResult } from '#core/records/result.ts';
import { getCoinbaseWorkers, updateWorkerPayoutAddresses } from '#core/services/coinbase.ts';
import {
  type Addresses,
  addressesIn,
  type EditedAddresses,
  findRowErrors,
  layOver,
  type RowNotes,
} from './payoutRows.ts';

type Saving =
  | { readonly outcome: 'saved'; readonly addresses: Addresses; readonly removed: Addresses }
  /** Nothing was sent: somebody else has changed the same. */
  | { readonly outcome: 'changed'; readonly edited: EditedAddresses; readonly notes: RowNotes }
  | { readonly outcome: 'failed'; readonly answer: ServiceFailure };

/** Saves what was changed here, and keeps what others have changed meanwhile: the server replaces the whole list. */
export async function savePayoutAddresses(workerId: PayoutWorker['id'], typed: EditedAddresses): Promise<Saving> {
  const loaded = await loadAddresses(workerId);
  if (!loaded.success) return { outcome: 'failed', answer: loaded };
  const { now } = loaded;

  const { edited, notes: changes } = layOver(typed, now);
  const notes = { ...findRowErrors(edited.rows), ...changes };
  if (Object.keys(notes).length > 0) return { outcome: 'changed', edited, notes };

  const addresses = addressesIn(edited.rows);
  const answer = await updateWorkerPayoutAddresses(workerId, addresses);
  if (!answer.success) {
    // Only an unanswered update is worth another load: it counts as saved if the server now holds
    // exactly the list that was sent. Otherwise the caller gets the failure of the update, even if
    // this load failed too.
    const after = isUnanswered(answer) ? await loadAddresses(workerId) : answer;
    if (!after.success || !isEqualObject(after.now, addresses)) return { outcome: 'failed', answer };
  }
  // Rows count by their former label in `was`, so a renamed address isn't reported as removed. A
  // row with a blank address doesn't count, so its former label is.
  const kept = new Set(edited.rows.filter(({ address }) => address.trim()).map(({ was }) => was));
  const removed = Object.entries(now).filter(([label]) => !kept.has(label));
  return { outcome: 'saved', addresses, removed: Object.fromEntries(removed) };
}

async function loadAddresses(workerId: PayoutWorker['id']): Promise<ServiceResult<{ readonly now: Addresses }>> {
  const answer = await getCoinbaseWorkers();
  if (!answer.success) return answer;
  const now = answer.workers.find(({ id }) => id === workerId)?.payout_addresses;
  // An empty object passes, so a worker without any address yet can still be given one.
  return now ? { success: true, now } : ownRefusal('This person no longer works here.');
}
