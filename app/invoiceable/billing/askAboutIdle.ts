import { listed } from '#core/lib/listed.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import type { ChosenTime } from './billedTime.ts';

const WHOLE_WORK = ['milestone', 'fixed_price'];

/** Asks before the price of a whole work is billed that nobody has begun: "Select all" ticks it, too. Resolves to whether the person goes on. */
export async function askAboutIdle({ groups }: Pick<ChosenTime, 'groups'>): Promise<boolean> {
  const idle = groups.filter(
    ({ type, amount, invoiced_invoice_id, isBegun }) =>
      WHOLE_WORK.includes(type ?? '') && amount > 0 && !invoiced_invoice_id && !isBegun,
  );
  if (idle.length === 0) return true;
  const names = idle.map(({ name, project_name, client_name }) => `“${name ?? project_name ?? client_name ?? ''}”`);
  return confirmed({
    title: 'Bill work without any time?',
    message: `Nobody has tracked time yet for ${listed(names)}.`,
    confirmLabel: 'Continue',
    danger: false,
  });
}
