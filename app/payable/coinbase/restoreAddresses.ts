import type { PayoutWorker } from '#core/records/coinbase.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import { type Addresses, rowsOf } from './payoutRows.ts';
import { savePayoutAddresses } from './savePayoutAddresses.ts';

/** Gives a worker removed addresses back, beside those that they have by now. Resolves to all of them, if it worked. */
export async function restoreAddresses(
  { id, name }: Pick<PayoutWorker, 'id' | 'name'>,
  removed: Addresses,
): Promise<Addresses | undefined> {
  const rows = rowsOf(removed).map(({ id: row, label, address }) => ({ id: row, label, address }));
  const saving = await savePayoutAddresses(id, { from: {}, rows });
  if (saving.outcome === 'saved') return saving.addresses;
  if (saving.outcome === 'failed') toastFailure(saving.answer, "Couldn't put the address back.");
  else toastError(`${name} has another address with that label by now.`);
  return undefined;
}
