import type { Invoice } from '#core/records/invoice.ts';
import type { Question } from '#ui/dialogs/useAskOnce.ts';
import type { MoneyText } from '../../presentation/useMoneyText.ts';

/** What to ask before an invoice gets more dollars than it needs; nothing where it needs them. */
export function findExcess(
  { invoice_id, status }: Pick<Invoice, 'invoice_id' | 'status'>,
  remaining: number,
  amount: number,
  moneyText: MoneyText,
): Question | undefined {
  const needed = status === 'voided' ? 0 : Math.max(0, remaining);
  if (amount <= needed) return undefined;
  const left = needed > 0 ? `Only ${moneyText(needed, 'clientRate')} remains` : 'Nothing remains';
  return {
    title: `More than invoice ${invoice_id} needs?`,
    message:
      status === 'voided'
        ? `Invoice ${invoice_id} is voided: nobody has to pay it.`
        : `${left} to be paid of invoice ${invoice_id}.`,
    confirmLabel: 'Record it',
    danger: false,
  };
}
