import { listed } from '../lib/listed.ts';
import { within } from '../lib/within.ts';
import type { RecurringItem } from '../records/invoice.ts';
import { getRecurringItems } from '../services/recurringItems.ts';

const PATIENCE_MS = 3000;

/** For the question before something is deleted that recurring items belong to. Empty when there are none. */
export async function warnOfEndingItems(isIts: (item: RecurringItem) => boolean): Promise<string> {
  const answer = await within(PATIENCE_MS, getRecurringItems());
  if (!answer?.success) return 'If it has recurring items, they end, too.';
  const names = answer.recurring_items
    .filter((item) => item.is_active && isIts(item))
    .map(({ description }) => `“${description || '(no description)'}”`);
  if (names.length === 0) return '';
  const what = names.length === 1 ? `item ${names[0]} ends` : `items ${listed(names)} end`;
  return `The recurring ${what}, too: months without a charge stay unbilled.`;
}
