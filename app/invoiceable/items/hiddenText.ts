import type { InvoiceableFilter } from '#core/services/timerLists.ts';
import { type ClientOf, type Entry, isOfOthers, isOutside } from '../hiddenEntries.ts';

/** What to say of added entries besides, where the list doesn't show them all. */
export function hiddenText(
  entries: readonly Entry[],
  filter: InvoiceableFilter | undefined,
  projects: readonly ClientOf[],
): string {
  const isHidden = (entry: Entry) => filter && (isOutside(entry, filter) || isOfOthers(entry, filter, projects));
  const hidden = entries.filter(isHidden).length;
  if (hidden === 0) return '';
  return hidden < entries.length ? ` The list's filter hides ${hidden} of them.` : " Hidden by the list's filter.";
}
