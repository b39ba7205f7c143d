import { CircleAlert } from 'lucide-react';
import { Money } from '#components/presentation/Money.tsx';
import { counted } from '#core/lib/counted.ts';
import { addAmounts } from '#core/lib/money.ts';
import { useAppContext } from '#core/store/useAppContext.ts';

/** Tells what is left of the payments that the page has loaded: no sum of timers has it. */
export function BegunPayments() {
  const begun = useAppContext().state.payments.filter(({ left_amount }) => Number(left_amount) > 0);
  if (begun.length === 0) return null;
  return (
    <p className="tlm-notice is-warning">
      <CircleAlert className="tlm-i" />
      <span>
        You have {counted(begun.length, 'payment')} with{' '}
        <Money amount={addAmounts(begun.map(({ left_amount }) => left_amount))} kind="workerRate" /> left to send.
      </span>
    </p>
  );
}
