import { isUnanswered } from '#core/api/isUnanswered.ts';
import type { CoinbaseStatus } from '#core/records/coinbase.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { connectCoinbase, getCoinbaseStatus } from '#core/services/coinbase.ts';

type Connected =
  /** `found`: there was a connection before this one could be made. */
  { readonly success: true; readonly found?: CoinbaseStatus } | ServiceFailure;

/**
 * Connects Coinbase unless it is connected by now, by a colleague or by an earlier try whose answer got lost: a second
 * connection would forget which account was chosen.
 */
export async function connectCoinbaseOnce(credentials: Parameters<typeof connectCoinbase>[0]): Promise<Connected> {
  const before = await getCoinbaseStatus();
  if (!before.success) return before;
  if (before.connected) return { success: true, found: before };
  const answer = await connectCoinbase(credentials);
  if (answer.success) return { success: true };
  if (!isUnanswered(answer)) return answer;
  const now = await getCoinbaseStatus();
  return now.success && now.connected ? { success: true } : answer;
}
