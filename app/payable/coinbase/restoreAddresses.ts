import { ownRefusal } from '#core/api/ownRefusal.ts';
import type { PayoutWorker } from '#core/records/coinbase.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { type Addresses, rowsOf } from './payoutRows.ts';
import { savePayoutAddresses } from './savePayoutAddresses.ts';

/** Gives a worker removed addresses back, beside those that they have by now. Resolves to all of them. */
export async function restoreAddresses(
  { id, name }: Pick<PayoutWorker, 'id' | 'name'>,
  removed: Addresses,
): Promise<ServiceResult<{ readonly addresses: Addresses }>> {
  const rows = rowsOf(removed).map(({ id: row, label, address }) => ({ id: row, label, address }));
  const saving = await savePayoutAddresses(id, { from: {}, rows });
  if (saving.outcome === 'saved') return { success: true, addresses: saving.addresses };
  if (saving.outcome === 'failed') return saving.answer;
  return ownRefusal(`${name} has another address with that label by now.`);
}
