import { type Call, Refusal } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { NOT_SET_UP } from '../pay/coinbaseWallet.ts';
import type { QuickBooksBooks } from './bookRecords.ts';

/** QuickBooks ends a connection that nobody has used for so long. */
const UNUSED_DAYS = 100;

/** The company's books in QuickBooks, connected or not. */
export const booksOf = ({ records, me }: Pick<Call, 'records' | 'me'>) =>
  records.quickbooks.find(({ company_id }) => company_id === me.company_id);

/** The same, or a refusal while QuickBooks lets nobody read or write them. */
export function connectedBooks(call: Pick<Call, 'records' | 'me' | 'clock'>): QuickBooksBooks {
  const books = booksOf(call);
  if (!books?.connected_at) throw new Refusal(409, 'Connect QuickBooks in the settings first.');
  const { connected_at, balances_synced_at } = books;
  const oldest = serverTime(new Date(call.clock.now().getTime() - UNUSED_DAYS * 86_400_000));
  if (connected_at < oldest && (balances_synced_at ?? '') < oldest) {
    throw new Refusal(NOT_SET_UP, 'QuickBooks has ended the connection. Reconnect it in the settings.', {
      needs_reconnect: true,
    });
  }
  return books;
}
