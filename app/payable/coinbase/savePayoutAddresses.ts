import { ownRefusal } from '#core/api/ownRefusal.ts';
import type { PayoutWorker } from '#core/records/coinbase.ts';
import type { ServiceFailure } from '#core/records/result.ts';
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
  const loaded = await getCoinbaseWorkers();
  if (!loaded.success) return { outcome: 'failed', answer: loaded };
  const now = loaded.workers.find(({ id }) => id === workerId)?.payout_addresses;
  if (!now) return { outcome: 'failed', answer: ownRefusal('This person no longer works here.') };

  const { edited, notes: changes } = layOver(typed, now);
  const notes = { ...findRowErrors(edited.rows), ...changes };
  if (Object.keys(notes).length > 0) return { outcome: 'changed', edited, notes };

  const addresses = addressesIn(edited.rows);
  const answer = await updateWorkerPayoutAddresses(workerId, addresses);
  if (!answer.success) return { outcome: 'failed', answer };
  const kept = new Set(edited.rows.filter(({ address }) => address.trim()).map(({ was }) => was));
  const removed = Object.entries(now).filter(([label]) => !kept.has(label));
  return { outcome: 'saved', addresses, removed: Object.fromEntries(removed) };
}
