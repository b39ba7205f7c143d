/*
 * Shows the margin that marginOf works out for a recurring item from the given expenses, coloured
 * by how good it is, with revenue and cost in the tooltip.
 */
import { Confidential } from '#components/presentation/Confidential.tsx';
import { useMoneyText } from '#components/presentation/useMoneyText.ts';
import { usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import { formatMoney } from '#core/lib/formatMoney.ts';
import type { Expense } from '#core/records/expense.ts';
import type { RecurringItem } from '#core/records/invoice.ts';
import { marginOf } from './marginOf.ts';

/**
 * The keys must cover the looks that marginOf returns, as margin.look picks the class.
 */
const LOOKS = { lost: 'text-danger-ink', thin: 'text-warning-ink', good: 'text-success-ink' };

interface MarginTextProps {
  readonly item: RecurringItem;
  readonly expenses: readonly Expense[];
}

/** What a recurring item leaves of its revenue: "+$15.00 (15%)". */
export function MarginText({ item, expenses }: MarginTextProps) {
  const moneyText = useMoneyText();
  const { hideProfit } = usePresentationMode();
  const margin = marginOf(item, expenses);
  // Without an object there are no figures to show: a truthy result asks for a link, a falsy one
  // gives a dash.
  if (typeof margin !== 'object') return <span className="text-ink-3">{margin ? 'link?' : '—'}</span>;
  // The plus is added here for zero and above, while a negative amount is left to formatMoney.
  return (
    <span title={`Revenue ${moneyText(margin.revenue, 'clientRate')} − cost ${moneyText(margin.cost, 'workerRate')}`}>
      <Confidential isHidden={hideProfit}>
        <span className={`tlm-num ${LOOKS[margin.look]}`}>
          {margin.margin < 0 ? '' : '+'}
          {formatMoney(margin.margin)} ({margin.percent}%)
        </span>
      </Confidential>
    </span>
  );
}
