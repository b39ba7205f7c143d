import { Check } from 'lucide-react';
import { Money } from '#components/presentation/Money.tsx';
import { usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import type { ExpenseAmortization } from '#core/records/expense.ts';
import { billableWhole } from './billableWhole.ts';

type DrawDownProps = Omit<ExpenseAmortization, 'line_items' | 'recurring_items'>;

/** How much of an expense clients were billed so far. */
export function DrawDown({ expense, amortized_amount, remaining_amount, fully_amortized }: DrawDownProps) {
  const { hides } = usePresentationMode();
  const whole = billableWhole({ expense: expense.expense, amortized_amount, remaining_amount });
  const billed = amortized_amount ?? 0;
  const part = whole.amount > 0 ? Math.min(100, Math.round((billed / whole.amount) * 100)) : 0;
  const share = fully_amortized ? 100 : part; // also after a discount
  return (
    <section>
      <p className="flex flex-wrap justify-between gap-x-3">
        Amortized
        <span className="text-ink-3">
          <Money amount={billed} kind="clientRate" className="font-semibold text-ink" /> / <Money {...whole} />
          {(remaining_amount ?? 0) > 0 && (
            <span className="text-warning-ink">
              {' '}
              (<Money amount={remaining_amount} kind="profit" /> left)
            </span>
          )}
        </span>
      </p>
      {/* Its length would give away a hidden figure. */}
      {!hides('profit') && (
        <div className="mt-1.5 h-1.5 overflow-hidden rounded-full bg-fill">
          <div className={`h-full ${fully_amortized ? 'bg-success' : 'bg-warning'}`} style={{ width: `${share}%` }} />
        </div>
      )}
      {fully_amortized && (
        <p className="mt-1.5 flex items-center gap-1 text-12 text-success-ink">
          <Check className="tlm-i tlm-i-14" /> Fully amortized — no more draw-down available.
        </p>
      )}
    </section>
  );
}
