import { listed } from '#core/lib/listed.ts';
import { now } from '#core/lib/time.ts';
import type { RecurringItem } from '#core/records/invoice.ts';
import { askToChoose } from '#ui/dialogs/askToChoose.tsx';

/** Asks where this month has a charge already. Resolves to the items to charge; to none when the person steps back. */
export async function askToChargeAgain(items: readonly RecurringItem[]): Promise<readonly RecurringItem[] | undefined> {
  const month = now();
  const name = month.format('MMMM');
  const charged = items.filter(({ charged_months }) => charged_months?.includes(month.format('YYYY-MM')));
  if (charged.length === 0) return items;
  const others = items.filter((item) => !charged.includes(item));
  const names = charged.map(({ id, description }) => `“${description || `item ${id}`}”`);
  const answer = await askToChoose({
    title: `Charge ${name} twice?`,
    message: `${listed(names)} ${names.length === 1 ? 'is' : 'are'} charged for ${name} already.`,
    answers: { all: 'Add again', others: others.length > 0 ? 'Add the others' : undefined },
  });
  return answer && { all: items, others }[answer];
}
