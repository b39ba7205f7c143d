import { YearSegments } from '../YearSegments.tsx';
import type { InvoiceList } from './useInvoiceList.ts';

/** Chooses the year of the list and of the sums above it. Each says how many of its invoices still wait for money. */
export function YearTabs({ filters, change, totals = {} }: Pick<InvoiceList, 'filters' | 'change' | 'totals'>) {
  const years = Object.keys(totals).filter((key) => key !== 'all');
  return (
    <YearSegments
      years={['all', ...years.toSorted((one, other) => Number(other) - Number(one))]}
      chosen={filters.tab}
      onChoose={(tab) => change({ tab })}
      mark={(tab) => {
        const { open_count = 0, sent_count = 0 } = totals[tab] ?? {};
        const waiting = open_count + sent_count;
        return waiting > 0 && <span className="tlm-count is-quiet font-medium">{waiting}</span>;
      }}
    />
  );
}
