import type { InvoiceList } from './useInvoiceList.ts';

/** Chooses the year of the list and of the sums above it. Each says how many of its invoices still wait for money. */
export function YearTabs({ filters, change, totals = {} }: Pick<InvoiceList, 'filters' | 'change' | 'totals'>) {
  const years = Object.keys(totals).filter((key) => key !== 'all');
  return (
    <div className="-m-1 min-w-0 overflow-x-auto p-1 [scrollbar-width:none]">
      <div role="group" aria-label="Year" className="tlm-segments">
        {['all', ...years.toSorted((one, other) => Number(other) - Number(one))].map((tab) => {
          const { open_count = 0, sent_count = 0 } = totals[tab] ?? {};
          const waiting = open_count + sent_count;
          return (
            <button
              key={tab}
              type="button"
              className="tlm-segment"
              aria-pressed={tab === filters.tab}
              onClick={() => change({ tab })}
            >
              {tab === 'all' ? 'All' : tab}
              {waiting > 0 && <span className="tlm-count is-quiet font-medium">{waiting}</span>}
            </button>
          );
        })}
      </div>
    </div>
  );
}
